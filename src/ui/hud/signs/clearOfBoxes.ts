import { FirstHint } from '../../../core/names/HudTexts'
import type { DisplayNode } from '../../../engine/display/DisplayNode'
import type { Point } from '../../../engine/display/PlacedNode'
import { GameMgr } from '../../../match/GameMgr'
import { INSET } from './border'

/** Half of the largest sign. */
const HALF = 56

/** Where the middle of a sign may not be. */
interface Box {
  left: number
  right: number
  top: number
  bottom: number
}

const corner = { x: 0, y: 0 }

/** Moves a sign within `space` off what tells of the match and what thumbs cover, the short way. */
export function clearOfBoxes(point: Point, space: DisplayNode): Point {
  const boxes = boxesIn(space)
  const isFree = (x: number, y: number) =>
    !boxes.some(({ left, right, top, bottom }) => x > left && x < right && y > top && y < bottom)
  if (isFree(point.x, point.y)) return point
  const { width, height } = space
  const inside = (size: number) => (at: number) => at >= INSET && at <= size - INSET
  const columns = [point.x, ...boxes.flatMap(({ left, right }) => [left, right]).filter(inside(width))]
  const rows = [point.y, ...boxes.flatMap(({ top, bottom }) => [top, bottom]).filter(inside(height))]
  let nearest = Number.POSITIVE_INFINITY
  const place = { ...point }
  for (const x of columns) {
    for (const y of rows) {
      const way = Math.hypot(x - point.x, y - point.y)
      if (way >= nearest || !isFree(x, y)) continue
      nearest = way
      place.x = x
      place.y = y
    }
  }
  return place
}

function boxesIn(space: DisplayNode): Box[] {
  const { view } = GameMgr.instance.gameViewMgr
  const { bossHeadIcon, callBox, headIconContainer, jewelBoxBack, msgbox, GuideModeBox, soulTip, tipsBox } =
    view
  const hint = Object.values(FirstHint)
    .map((n) => (view as unknown as Record<string, DisplayNode>)[`Tips${n}`])
    .find((one) => one?.shown)
  const shown = [
    view.rocker,
    view.actionBtnBox,
    bossHeadIcon,
    jewelBoxBack,
    msgbox,
    GuideModeBox,
    soulTip,
    tipsBox,
    view.checkTimeBox,
    // What a new ghost is to do, in one place.
    ...([0, 1, 2, 3, 4] as const).map((slot) => view[`guide_line${slot}`]),
    // Its words; the box is only where they point.
    ...(hint?.children.slice(0, 1) ?? []),
  ]
  const boxes = shown.filter((node) => node.shown).map((node) => boxAround(node, node, space))
  // Those who show among the heads of humans, and among the counters of summoned ghosts.
  for (const column of [headIconContainer, callBox]) {
    const heads = column.shown ? column.children.filter((head) => head.shown) : []
    const [first, last] = [heads[0], heads.at(-1)]
    if (first && last) boxes.push(boxAround(first, last, space))
  }
  return boxes
}

/** From the one's upper left corner to the other's lower right one. */
function boxAround(first: DisplayNode, last: DisplayNode, space: DisplayNode): Box {
  const { x: left, y: top } = space.globalToLocal(first.localToGlobal({ x: 0, y: 0 }), corner)
  const { x: right, y: bottom } = space.globalToLocal(
    last.localToGlobal({ x: last.width, y: last.height }),
    corner,
  )
  return { left: left - HALF, right: right + HALF, top: top - HALF, bottom: bottom + HALF }
}
