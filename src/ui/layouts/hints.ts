import type { NodeProps } from '../../engine/layout/LayoutRecord'

/** Looks and places, without names. */
export type Look = Omit<NodeProps, 'var' | 'runtime'>

export const WORDS = { color: '#efe6d2', stroke: 4, strokeColor: '#12161c' } as const
export const HIDDEN = { visible: false, mouseThrough: true } as const

/** A line below the jewels that says what to do now. */
export const order = <const Name extends string, const Label extends NodeProps = Look>(
  name: Name,
  text: string,
  label?: Label,
) =>
  ({
    type: 'Box',
    props: { var: name, width: 582, height: 94, centerX: 0, top: 178, ...HIDDEN },
    child: [
      { type: 'Image', props: { skin: 'game/game_frame.png', width: 582, height: 94 } },
      { type: 'Label', props: { text, fontSize: 32, ...WORDS, centerX: 0, centerY: 0, ...(label as Label) } },
    ],
  }) as const

/**
 * A finger that taps where the box stands, and words beside it. The match puts it onto what it means; at what cannot
 * be tapped there are only the words.
 */
export const finger = <const Name extends string, const Finger extends string, const Label extends NodeProps>(
  name: Name,
  finger: Finger,
  place: Look,
  label: Label,
  taps = true,
) =>
  ({
    type: 'Box',
    props: { var: name, width: 1, height: 1, ...place, ...HIDDEN },
    child: [
      { type: 'Label', props: { fontSize: 32, ...WORDS, ...label } },
      { type: 'View', props: { var: finger, runtime: 'ui.ani.ShouZhi_aniUI', visible: taps } },
    ],
  }) as const
