import { type Material, MathUtils, type Object3D, Vector3 } from 'three'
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
const toOther = new Vector3()
const toGhost = new Vector3()

/**
 * A grown ghost is broad, and whom it hunts runs straight ahead of it, where its player could not see him; and there
 * rises whom it summons. It is sheer as long as it stands before somebody whom it sees.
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
    const { mapMgr, monsterEntitys, playerCampEntitys } = GameMgr.instance
    const { isEvolve, memorySystem, sp } = this.boss
    // Whoever grows is to be seen.
    if (isEvolve) return false
    worldPosition(mapMgr.camera, eye)
    toGhost.subVectors(sp.position, eye).setY(0)
    if (toGhost.length() < CLOSE) return true
    const isBehind = ({ position }: Object3D) => {
      toOther.subVectors(position, eye).setY(0)
      const distance = toOther.length()
      if (distance < toGhost.length()) return false
      return (
        Math.abs(toOther.x * toGhost.z - toOther.z * toGhost.x) / distance < WIDTH && toOther.dot(toGhost) > 0
      )
    }
    const { isbeOcclusioninhide } = memorySystem
    return (
      playerCampEntitys.some(
        ({ _index, sp: human, stateSystem }) =>
          !stateSystem.hasLeft && !isbeOcclusioninhide[_index] && isBehind(human),
      ) ||
      // Who has been summoned rises there.
      monsterEntitys.some(({ isPause, sp: small }) => isPause && small.visible && isBehind(small))
    )
  }
}
