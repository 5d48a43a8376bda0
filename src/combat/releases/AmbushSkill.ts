/*
 * Moves a ghost to a distant exit by a chain of timed steps set up in play. It sinks for the
 * length of its clip, is put at the exit, and finishes a little later. For the main role the
 * camera is let go, flies after the ghost and is tied to it again in end. That is why the main
 * role needs longer than the others, and why end has to undo what play changed.
 */
import { type Object3D, Quaternion, Vector3 } from 'three'
import { GhostKingClip } from '../../core/names/ClipNames'
import { Utils } from '../../core/Utils'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SkillCfg } from '../../data/tables/combat'
import type { Placement } from '../../data/tables/maps'
import { engine } from '../../engine/engine'
import { worldPosition, worldRotation } from '../../engine/scene/transform'
import { GameMgr } from '../../match/GameMgr'
import { playNear } from '../playNear'
import { ReleaseSkill } from './ReleaseSkill'

/** Where it may come up. */
const EXITS = '1_VanishPoint'
const SHADOW = 'er_2000_ambush'
const RISE_SOUND = 'seAmbushOut'
/** From its arrival on. */
const RISE_MS = 100
const FLIGHT_MS = 350

const place = new Vector3()
const turn = new Quaternion()

/** The wraith sinks into its own shadow and comes out of the ground far away. */
export class AmbushSkill extends ReleaseSkill {
  private shadow: Object3D | null = null

  protected override play({ cdTime, operantTime, skillAction }: SkillCfg): void {
    const { entity, isMainRole, skillId } = this
    const { sp } = entity
    const { mapMgr } = GameMgr.instance
    const exit = this.pickVanishPoint()
    // Must be taken before the jump, as the ghost's position is overwritten then. The camera needs
    // it afterwards.
    const way = exit.clone().sub(sp.position)
    const sinkMs = entity.lengthOf(CfgMgr.instance.getActionCfgById(skillAction).name)
    this.show()
    this.shadow = mapMgr.showEffect(SHADOW, sp.position)
    this.at(sinkMs, () => {
      sp.position.copy(exit)
      engine.poses.cut(sp)
    })
    // Nobody watches through this ghost's camera, so it is done as soon as it has risen. With a
    // clip of 1000 ms it finishes at 1100, the main role at 1450.
    if (!isMainRole) {
      entity.skillSystem.setOtherCdByKey(cdTime, skillId)
      this.at(sinkMs + RISE_MS, () => this.finish())
      return
    }
    TrackEvent.trackEvent('all19')
    mapMgr.cameraScript.removeTarget()
    // Hidden from here until end shows it again.
    this.at(operantTime, () => {
      sp.visible = false
    })
    // The camera keeps its angle and flies as far as the ghost has gone.
    this.at(sinkMs + RISE_MS, () => {
      const { camera, cameraScript } = mapMgr
      // Adding the ghost's own shift keeps the camera at the same distance and side of it as
      // before.
      const to = worldPosition(camera, place).add(way)
      void cameraScript.moveToFixedPosWithRt(to, worldRotation(camera, turn), FLIGHT_MS)
    })
    this.at(sinkMs + RISE_MS + FLIGHT_MS, () => this.finish())
  }

  protected override end(): void {
    const { entity, isMainRole } = this
    const { mapMgr } = GameMgr.instance
    // The shadow is returned here and forgotten, so that no later end returns it again.
    mapMgr.recoverEffect(this.shadow)
    this.shadow = null
    entity.playAni(CfgMgr.instance.getActionCfgById(GhostKingClip.idlestand_2), true)
    playNear(entity, RISE_SOUND)
    if (!isMainRole) return
    entity.sp.visible = true
    mapMgr.cameraScript.restisFixedAni()
    mapMgr.cameraScript.followRole(entity.sp, 'boss', false)
  }

  /** Neither near nor far from here, if there is such a place. */
  private pickVanishPoint(): Vector3 {
    // Both bounds count as inside. With 10 and 30, exits at 4, 18 and 50 leave just the one at 18.
    const [least, most] = this.effectOf(0).effectValue1 as readonly [number, number]
    const exits = Object.values(CfgMgr.instance.getSceneInfoCfgByKey<Record<string, Placement>>(EXITS))
    const points = exits.map(({ position }) => new Vector3(...position))
    const ring = points.filter((point) => {
      const distance = point.distanceTo(this.entity.sp.position)
      return distance >= least && distance <= most
    })
    // If no exit lies in the ring, any exit will do; if the scene has none at all, the ghost comes
    // up where it sank.
    return Utils.randomInArray(ring.length > 0 ? ring : points) ?? this.entity.sp.position.clone()
  }
}
