import { type Material, MathUtils, Vector3 } from 'three'
import { GhostStage } from '../../../core/names/MatchEnums'
import { worldPosition } from '../../../engine/scene/transform'
import { bodyOf } from '../../../entity/role/looks'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { GameMgr } from '../../GameMgr'

const SHEER = 0.35
/** Share of the change that is left, made in each tick. */
const CHANGE = 0.12
const SAME = 0.01
/** Half the width of a grown ghost, with some of who is behind it. */
const WIDTH = 0.7

/** With a wall behind it the camera stands so near that nothing else would be seen. */
const CLOSE = 2.2

const eye = new Vector3()
const toHuman = new Vector3()
const toGhost = new Vector3()

/**
 * A grown ghost is broad, and whom it hunts runs straight ahead of it, where its player could not see him. It is sheer
 * as long as it stands before somebody whom it sees.
 */
export class OwnBody {
  private look: Material | null = null

  constructor(private readonly boss: RoleEntity) {}

  /** Each tick. */
  update(): void {
    // A wraith is faint anyhow.
    if (this.boss.isPhase === GhostStage.Wraith) {
      this.hide()
      return
    }
    const look = (bodyOf(this.boss.sp)?.material as Material | undefined) ?? null
    if (!look) return
    if (look !== this.look) this.take(look)
    const wanted = this.isInTheWay() ? SHEER : 1
    look.opacity =
      Math.abs(wanted - look.opacity) < SAME ? wanted : MathUtils.lerp(look.opacity, wanted, CHANGE)
  }

  /** All models of its name share their look: others are to find it as it was. */
  hide(): void {
    if (!this.look) return
    Object.assign(this.look, { transparent: false, opacity: 1, needsUpdate: true })
    this.look = null
  }

  private take(look: Material): void {
    this.hide()
    this.look = look
    Object.assign(look, { transparent: true, needsUpdate: true })
  }

  private isInTheWay(): boolean {
    const { mapMgr, playerCampEntitys } = GameMgr.instance
    const { memorySystem, sp } = this.boss
    worldPosition(mapMgr.camera, eye)
    toGhost.subVectors(sp.position, eye).setY(0)
    if (toGhost.length() < CLOSE) return true
    // Whoever grows is to be seen.
    if (this.boss.isEvolve) return false
    return playerCampEntitys.some(({ _index, sp: human, stateSystem }) => {
      if (stateSystem.hasLeft || memorySystem.isbeOcclusioninhide[_index]) return false
      toHuman.subVectors(human.position, eye).setY(0)
      const distance = toHuman.length()
      if (distance < toGhost.length()) return false
      return (
        Math.abs(toHuman.x * toGhost.z - toHuman.z * toGhost.x) / distance < WIDTH && toHuman.dot(toGhost) > 0
      )
    })
  }
}
