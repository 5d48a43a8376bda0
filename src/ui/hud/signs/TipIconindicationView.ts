/*
 * Puts a sign with a face over the head of a role, or at the border toward one who is behind the
 * camera. The two `init` methods set the faces, and the two `update` methods hand the right sign
 * to `place`, which sets how strongly it is seen and where it lies.
 */
import type { LayoutRecord } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { GameMgr } from '../../../match/GameMgr'
import { angleTo, placeAbove, placeOnBorder } from './border'
import { clearOfBoxes } from './clearOfBoxes'
import type { HeadSign } from './HeadSign'

const sign = <const Name extends string>(name: Name, skin: string) =>
  ({ type: 'View', props: { var: name, runtime: 'script/component/HeadSign', skin } }) as const

const HUMAN = 'gameiii/game_mark_human.png'

const tipIconindicationViewLayout = {
  type: 'View',
  props: { left: 0, right: 0, height: 750, mouseEnabled: false },
  child: [
    sign('boss', 'gameiii/game_mark_ghost.png'),
    sign('hide_1', HUMAN),
    sign('hide_2', HUMAN),
    sign('hide_3', HUMAN),
    sign('hide_4', HUMAN),
  ],
} as const satisfies LayoutRecord

/** Above a head. */
const HEAD_HEIGHT = 1.8
/** Through a wall somebody near is seen faintly, and not at all marked in plain sight. */
const BEHIND_COVER = 0.5

/** Heads over the roles whom the player may know of, or at the edge toward them. */
export class TipIconindicationView extends layout(tipIconindicationViewLayout) {
  private readonly humans = [this.hide_1, this.hide_2, this.hide_3, this.hide_4]

  initBossIndication(boss: RoleEntity): void {
    this.boss.headicon.skin = boss.roleData.mappingIconUrl
  }

  /**
   * Faces go by the place in this list, but `updateHuman` finds the sign by `_index`, so both
   * orders have to agree. Whoever comes after the fourth gets no sign.
   */
  initPattinHide(humans: readonly RoleEntity[]): void {
    for (const [place, { roleData }] of humans.entries()) {
      const sign = this.humans[place]
      if (sign) sign.headicon.skin = roleData.mappingIconUrl
    }
  }

  updateBoss(self: RoleEntity, boss: RoleEntity, show: boolean, inRange: boolean, occluded: boolean): void {
    this.place(this.boss, self, boss, show, inRange, occluded)
  }

  updateHuman(self: RoleEntity, human: RoleEntity, show: boolean, inRange: boolean, occluded: boolean): void {
    const sign = this.humans[human._index]
    if (sign) this.place(sign, self, human, show, inRange, occluded)
  }

  private place(
    sign: HeadSign,
    self: RoleEntity,
    target: RoleEntity,
    show: boolean,
    inRange: boolean,
    occluded: boolean,
  ): void {
    // Out of range gives 1, in range behind cover 0.5, and in range in plain sight 0: such a sign
    // is still visible and placed, but transparent.
    sign.alpha = inRange ? (occluded ? BEHIND_COVER : 0) : 1
    sign.visible = show
    if (!show) return
    const { camera } = GameMgr.instance.mapMgr
    // Half of the diagonal gets at least to the border in every direction, and `placeOnBorder`
    // clamps the rest. In 1334 by 750 it is about 765, so a quarter turn to the right gives x =
    // 1432, cut to 1284.
    const reach = Math.hypot(this.width, this.height) / 2
    const place =
      placeAbove(target.sp, HEAD_HEIGHT, camera, this) ??
      placeOnBorder(angleTo(target.sp, self.sp, camera), reach, this)
    sign.moveTo(clearOfBoxes(place, this))
  }
}
