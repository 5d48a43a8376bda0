// What the layouts of several menus are made of.

/** Widens what a finger reaches beyond a small picture, by so many pixels on each side. */
export const reach = <const X extends number, const Y extends number>(x: X, y: Y) =>
  ({ type: 'Box', props: { left: -x, right: -x, top: -y, bottom: -y, mouseEnabled: true } }) as const

/** Covers the stage in every window. */
export const OVER_ALL = { width: 1800, height: 750, centerX: 0, centerY: 0 } as const
/** Below everything, the model on its stage too. */
export const BACKDROP = { ...OVER_ALL, zOrder: -1 } as const

/** Letters that can be read on any painting. */
export const LIGHT = { color: '#efe6d2', stroke: 2, strokeColor: '#12161c' } as const
/** Ink on paper. */
export const INK = { color: '#403f36' } as const
/** On strips of talisman paper. */
export const ON_STRIP = { font: 'title', color: '#4a1710', centerX: 0, centerY: -2 } as const

export const FINGER = { type: 'ShouZhi_ani', runtime: 'ui.ani.ShouZhi_aniUI' } as const
/** A hint beside the finger; hidden until a new player needs it. */
export const HINT = { width: 291, height: 277, visible: false, mouseEnabled: false, zOrder: 20 } as const
export const HINT_TEXT = { ...LIGHT, fontSize: 35, stroke: 4 } as const

/** Sheets that are stretched over what they hold. */
export const INK_SHEET = { skin: 'game/panel_ink.png', sizeGrid: '60,60,60,60' } as const
export const BOARD = {
  skin: 'EnterUI/UserAgreementUI/tips_baseboard.png',
  sizeGrid: '66,53,34,53',
} as const
