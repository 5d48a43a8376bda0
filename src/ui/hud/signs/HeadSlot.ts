/*
 * Shows one human's head, name, health and state. The owner calls fill to give it a role, open to
 * start its entrance, and update as often as the picture should be current. Health is handed to
 * the life node as a share, and the state picture comes from the role's state system. BarHeadSlot
 * swaps the layout and keeps all of this behaviour, because both layouts use the same node names.
 */
import { GameIconDir } from '../../../core/names/ResDir'
import { engine } from '../../../engine/engine'
import type { LayoutRecord, NodeProps } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import type { RoleEntity } from '../../../entity/role/RoleEntity'
import { writeWithin } from '../writeWithin'

/**
 * Shared by the head, its mask and the state picture, so that they lie exactly on each other.
 */
const HEAD = { width: 60, height: 60, x: 29, y: 29, anchorX: 0.5, anchorY: 0.5 } as const
const NAME_SIZE = 20
const FADE_MS = 1000

/**
 * Life is the runtime name of the health display, kept literal so that life gets the type of
 * LifeRing or LifeBar; both have health and follow.
 */
const headSlotLayout = <const Life extends string>(runtime: Life, life: NodeProps, name: NodeProps) =>
  ({
    type: 'View',
    props: { width: 80, height: 90 },
    child: [
      { type: 'View', props: { ...life, var: 'life', runtime } },
      { type: 'Image', props: { ...HEAD, var: 'icon' } },
      {
        type: 'Image',
        props: { ...HEAD, var: 'stateIconMask', skin: 'game/game_zhehao.png', visible: false },
      },
      { type: 'Image', props: { ...HEAD, var: 'stateIcon' } },
      {
        type: 'Label',
        props: {
          ...name,
          var: 'lab_playerName',
          width: 170,
          height: 23,
          color: '#efe6d2',
          stroke: 2,
          strokeColor: '#05080b',
          valign: 'middle',
        },
      },
    ],
  }) as const satisfies LayoutRecord

/** One human of the match: who he is, how he fares. */
export class HeadSlot extends layout(
  headSlotLayout('script/component/LifeRing', { x: 29, y: 29 }, { x: -56, y: 59, align: 'center' }),
) {
  private role: RoleEntity | null = null

  /**
   * With null the old picture and name stay, and update does nothing; hiding the slot is up to the
   * owner.
   */
  fill(role: RoleEntity | null): void {
    this.role = role
    if (!role) return
    this.icon.skin = role.roleData.mappingIconUrl
    writeWithin(this.lab_playerName, role.roleData.getName(), NAME_SIZE)
  }

  /** It appears, and its health fills. */
  open(): void {
    this.life.health.open()
    this.icon.alpha = 0
    // Drops a fade still under way, so that opening twice does not leave two tweens working on one
    // alpha.
    engine.tweens.clear(this.icon)
    engine.tweens.to(this.icon, { alpha: 1 }, FADE_MS)
  }

  /**
   * Polls the role afresh at each call, so a change shows without any event.
   */
  update(): void {
    const { role, life, icon, stateIcon, stateIconMask } = this
    if (!role) return
    const { HP, MaxHP } = role.roleData
    life.follow(HP / MaxHP)
    icon.gray = HP <= 0
    const state = stateOf(role)
    // An empty state stays an empty string and gets no folder put before it, which clears the
    // picture.
    stateIcon.skin = state && GameIconDir + state
    stateIconMask.visible = state !== ''
  }
}

/**
 * The order decides when several flags are set: dead goes before clear, and clear before fall. No
 * flag gives an empty string.
 */
function stateOf({ stateSystem: { isDead, isClear, isFall } }: RoleEntity): string {
  if (isDead) return 'game_condition_puppet.png'
  if (isClear) return 'game_condition_flee.png'
  return isFall ? 'game_condition_fall.png' : ''
}

/** The same with a bar at the left of the head, and the name above it. */
export class BarHeadSlot extends HeadSlot {
  /**
   * Builds this layout in place of the inherited one. The node names must stay the same, since
   * fill, open and update reach for them.
   */
  override createChildren(): void {
    const name = { x: -180, y: 4, align: 'right' } as const
    this.createView(headSlotLayout('script/component/LifeBar', { x: -120, y: 32 }, name))
  }
}
