import { type Object3D, Vector3 } from 'three'
import { EventMgr } from '../../core/EventMgr'
import { GlobalSetting } from '../../core/GlobalSetting'
import { EventName } from '../../core/names/EventName'
import { Res3DDir } from '../../core/names/ResDir'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Placement } from '../../data/tables/maps'
import { localEuler } from '../../engine/scene/transform'
import { JewelProp } from '../../entity/things/JewelProp'
import { SelectState, TreasureBoxState } from '../../entity/things/MapObjectState'
import type { TreasureBoxView } from '../../entity/things/TreasureBoxView'
import { GameMgr } from '../../match/GameMgr'
import type { BTGuard } from '../framework/BTNode'
import { RitualAction } from './RitualAction'

interface SoulRitualSettings {
  /** Key of the clip that the role plays. */
  clip: string
  /** Text of the player's progress bar. */
  tip: number
  /** Ms before the end from which the soul vanishes, and what the player hears then. */
  vanish: number
  vanishSound?: string
  /** The effect shows at the soul, and not at the role. */
  isAtSoul?: boolean
}

/** The soul shows that somebody works at it. */
const ANSWER_MS = 100
/** The role's effect ends so long before the ritual. */
const EFFECT_END_MS = 1500
const DEBUG_MS = 1000

const angles = new Vector3()

/** A role stands at a lone soul until the soul is gone: humans send it home, ghosts devour it. */
export abstract class SoulRitualAction extends RitualAction<'TargetTreasure'> {
  private place: Placement | null = null
  private readonly effects: (Object3D | null)[] = []

  constructor(
    precondition: BTGuard | null,
    protected readonly settings: SoulRitualSettings,
  ) {
    super(precondition, 'TargetTreasure')
  }

  /** What the role has of it. The soul is gone, and its place is free again. */
  protected abstract reward(box: TreasureBoxView): void

  protected get duration(): number {
    if (GlobalSetting.debug_panel && this.isMainRole) return DEBUG_MS
    return this.entity.roleData.cfg.exorciseTime * 1000
  }

  protected override placeOf({ checkPos }: TreasureBoxView): Vector3 {
    return checkPos
  }

  protected override begin(box: TreasureBoxView): boolean {
    if (box.state !== TreasureBoxState.StandBy) return false
    const { duration, entity, settings } = this
    this.place = box.enterPointCfg
    box.state = TreasureBoxState.Open
    entity.stateSystem.isExorcising = true
    entity.playAni(CfgMgr.instance.getActionCfgById(settings.clip), true)
    this.showProgress(settings.tip, duration)
    this.after(ANSWER_MS, () => {
      void box.playOpenAni()
      const { exorciseKeep_ef } = entity.roleData.cfg
      this.showEffect(exorciseKeep_ef, settings.isAtSoul ? box.checkPos : entity.sp.position)
    })
    this.after(duration - EFFECT_END_MS, () => this.endEffects())
    this.after(duration - settings.vanish, () => {
      void box.playEndAni()
      box.changeTransparency()
      this.playSound(settings.vanishSound)
    })
    this.after(duration, () => this.finish(box))
    return true
  }

  protected override isReady(box: TreasureBoxView): boolean {
    if (box.state !== TreasureBoxState.Open || box.enterPointCfg !== this.place) return false
    // The soul looks at who works.
    box.spRotationEuler(localEuler(this.entity.sp, angles))
    return true
  }

  protected override end(box: TreasureBoxView): void {
    this.entity.stateSystem.isExorcising = false
    this.endEffects()
    if (box.state === TreasureBoxState.Open) box.restoreTreasureAni()
  }

  private finish(box: TreasureBoxView): void {
    if (box.sp) box.sp.visible = false
    box.state = TreasureBoxState.Opened
    box.record.state = SelectState.NonSelect
    this.leave()
    this.reward(box)
    const { prop } = box
    if (prop instanceof JewelProp && !prop.owener) prop.dropAt(box.checkPos)
    EventMgr.instance.event(EventName.LoneSoulReappear, box._index)
  }

  /** On the role, if the player may see it; until the ritual is over or the next one is shown. */
  protected showEffect(name: string, place: Vector3): void {
    const { mapMgr } = GameMgr.instance
    const { sp } = this.entity
    if (!mapMgr.isInVision(sp.position)) return
    const url = `${Res3DDir}${name}.glb`
    this.effects.push(mapMgr.showEffectInRootByName(name, url, place, sp, -1, localEuler(sp, angles), false))
  }

  private endEffects(): void {
    for (const effect of this.effects.splice(0)) GameMgr.instance.mapMgr.recoverEffect(effect)
  }
}
