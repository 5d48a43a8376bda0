/*
 * Keeps an object that a skill has put into the world, from its making to its clean-up. The
 * constructor prepares the hit and the model, ties the object to the match and starts a loop that
 * runs update each tick. A subclass decides in go what happens in a tick and whether there will be
 * another. Both its own end and the clearing of the match lead to giveBack, so what is borrowed is
 * returned there.
 */
import { type Object3D, Vector3 } from 'three'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { BulletCfg } from '../../data/tables/combat'
import { engine } from '../../engine/engine'
import { TICKS_A_SECOND } from '../../engine/GameTimer'
import { makeBuffs } from '../../entity/body/Buff'
import { SkillData } from '../../entity/body/SkillData'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { GameMgr } from '../../match/GameMgr'

/** What a human's skill leaves in the world. It acts on its own, and ends with its match at the latest. */
export abstract class SkillObject {
  protected readonly cfg: Readonly<BulletCfg>
  protected readonly place = new Vector3()
  private readonly model: Object3D | null
  /** What it does to whom it meets. */
  protected readonly hit = SkillData.create()
  private ticks = 0

  constructor(caster: RoleEntity, { skillCfg }: SkillData) {
    const { match, mapMgr } = GameMgr.instance
    const [id] = skillCfg.bulletID as [number]
    this.cfg = CfgMgr.instance.getBulletCfg(id)
    const { bulletSpecialEffects, createBuffID, createEffectID } = this.cfg
    this.hit.skillCfg = skillCfg
    this.hit.originEntity = caster
    this.hit.effectCfgs = createEffectID.map((effectId) => CfgMgr.instance.getEffectCfgById(effectId))
    this.hit.buffCfgs = makeBuffs(createBuffID, caster)

    // The mount point is given as seen from the caster, so it is turned with him first and then
    // moved to him. The other way round, his place in the world would be turned too.
    this.place.fromArray(this.cfg.bulletMountPointPos).applyQuaternion(caster.sp.quaternion)
    this.place.add(caster.sp.position)
    const url = CfgMgr.instance.getBulletEffectNameUrlById(id)
    this.model = mapMgr.showEffectByName(bulletSpecialEffects, url, this.place, caster.sp.quaternion)
    engine.owners.adopt(match, this)
    engine.owners.onClear(this, () => this.giveBack())
    engine.timer.frameLoop(1, this, this.update, [], 'world')
  }

  /** One tick. False when it is over. */
  protected abstract go(): boolean

  private update(): void {
    // The age is tested first, so go is not called any more in the tick that exceeds the lifetime.
    // The model follows only after go has moved the place.
    if (++this.ticks > this.cfg.bulletLifeTime * TICKS_A_SECOND || !this.go()) this.end()
    else this.model?.position.copy(this.place)
  }

  protected end(): void {
    engine.owners.clear(this)
  }

  /**
   * Returns the model and the hit. Copies already handed to victims are not touched here.
   */
  private giveBack(): void {
    GameMgr.instance.mapMgr.recoverEffect(this.model)
    this.hit.recover()
    engine.owners.release(this)
  }
}
