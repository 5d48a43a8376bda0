import type { LayoutRecord, NodeProps } from '../../engine/layout/LayoutRecord'

// Buttons that pop up when there is something to do. Each has an icon and light that flares up behind it.

const SIZE = { width: 128, height: 128 } as const
const MIDDLE = { x: 64, y: 64 } as const

const button = <const Name extends string, const Icon extends NodeProps>(
  name: Name,
  compId: number,
  icon: Icon,
) =>
  ({
    type: 'Box',
    compId,
    props: { var: name, ...SIZE, ...MIDDLE, anchorX: 0.5, anchorY: 0.5, visible: false },
    child: [{ type: 'Image', props: { ...icon, ...SIZE } }],
  }) as const

const glow = <const Name extends string>(name: Name, scale = 0.4, visible = false) =>
  ({
    type: 'View',
    props: { var: name, runtime: 'ui.ani.DcBtn_efUI', ...MIDDLE, scaleX: scale, scaleY: scale, visible },
  }) as const

/** The button grows from `start` of its size, a little too far, and back. */
const popIn = <const Name extends string>(name: Name, target: number, start: number, frameRate = 30) => {
  const scale = [
    { index: 0, value: start, tween: true },
    { index: 3, value: 1.1, tween: true },
    { index: 5, value: 1 },
  ]
  const alpha = [
    { index: 0, value: 0, tween: true },
    { index: 3, value: 1 },
  ]
  const nodes = [{ target, keyframes: { scaleX: scale, scaleY: scale, alpha } }]
  return { name, frameRate, nodes } as const
}

const contextBtn = <const Icon extends NodeProps>(icon: Icon, start = 0, glowScale?: number) =>
  ({
    type: 'View',
    props: SIZE,
    child: [button('btn', 3, icon), glow('shine_ani', glowScale)],
    animations: [popIn('ani1', 3, start)],
  }) as const satisfies LayoutRecord

/** Its icon differs between humans and ghosts. */
export const checkBtnLayout = contextBtn({ var: 'icon', skin: 'gameiii/game_icon_check.png' }, 0, 0.5)
export const exHideBtnLayout = contextBtn({ skin: 'gameiii/game_icon_exhide.png' })
export const hideBtnLayout = contextBtn({ skin: 'gameiii/game_icon_hide.png' })
export const installBtnLayout = contextBtn({ var: 'skillIcon', skin: 'gameiii/game_icon_install.png' }, 1)
export const pickBtnLayout = contextBtn({ skin: 'gameiii/game_icon_collect.png' })
export const transferBtnLayout = contextBtn({ skin: 'gameiii/game_icon_transform.png' })
export const treatBtnLayout = contextBtn({ skin: 'gameiii/game_icon_rescue.png' })

/** One button for each thing that can be done with a door. */
export const doorBtnLayout = {
  type: 'View',
  props: SIZE,
  child: [
    button('btn', 3, { skin: 'gameiii/game_closedoor.png' }),
    button('btn2', 4, { skin: 'gameiii/game_opendoor.png' }),
    glow('shine_ani'),
    glow('shine_ani2', 0.4, true),
  ],
  animations: [popIn('ani1', 3, 1), popIn('ani2', 4, 1, 24)],
} as const satisfies LayoutRecord
