import { engine } from '../../../engine/engine'
import type { LayoutRecord, NodeProps } from '../../../engine/layout/LayoutRecord'
import { layout } from '../../../engine/layout/layout'
import type { RoleEntity } from '../../../entity/role/RoleEntity'

/** Four heads, one below the other. */
const headsLayout = <const Slot extends string>(runtime: Slot, pitch: number, root: NodeProps) => {
  const slot = <const Name extends string>(name: Name, place: number) =>
    ({ type: 'View', props: { var: name, runtime, centerX: 0, top: place * pitch, visible: false } }) as const
  return {
    type: 'View',
    props: root,
    child: [slot('box1', 0), slot('box2', 1), slot('box3', 2), slot('box4', 3)],
  } as const satisfies LayoutRecord
}

/** The humans of the match, in the order of their places. */
export class CircleHeadIconContainer extends layout(
  headsLayout('script/component/HeadSlot', 90, { width: 200, height: 100 }),
) {
  private readonly slots = [this.box1, this.box2, this.box3, this.box4]
  private humans: readonly RoleEntity[] = []
  private isOpen = false

  init(humans: readonly RoleEntity[]): void {
    this.humans = humans
    for (const [place, slot] of this.slots.entries()) slot.fill(humans[place] ?? null)
    this.showSlots()
  }

  showPanel(): void {
    this.isOpen = this.visible = true
    for (const slot of this.slots) slot.open()
    this.showSlots()
    // A potion or a rescue tells nobody: the heads look for themselves.
    engine.timer.frameLoop(1, this, this.update, [], 'hud')
  }

  private showSlots(): void {
    for (const [place, slot] of this.slots.entries()) slot.visible = this.isOpen && place < this.humans.length
    this.update()
  }

  private update(): void {
    for (const slot of this.slots) if (slot.visible) slot.update()
  }
}

/** The same with bars for the health, for the right edge of a screen. */
export class CircleHeadIconContainer1 extends CircleHeadIconContainer {
  override createChildren(): void {
    this.createView(headsLayout('script/component/BarHeadSlot', 70, { width: 257, height: 269 }))
  }
}
