/*
 * Plays keyframes on one image in a fresh engine and compares its state after set stretches of
 * engine time. At 30 frames a second the 30 frames last 1000 ms, so 250 ms are 7.5 frames.
 */
import { beforeEach, expect, test } from 'vitest'
import type { Image } from '../display/Image'
import { engine } from '../engine'
import { run, startNode } from '../node/startNode'
import type { AnimationRecord } from './LayoutRecord'
import { layout } from './layout'

beforeEach(() => void startNode())

/**
 * Covers a moving value, a text that switches and a single held value; target 99 matches no node
 * and must be passed over without harm.
 */
const shine = (more: Partial<AnimationRecord> = {}): AnimationRecord => ({
  name: 'ani1',
  frameRate: 30,
  nodes: [
    {
      target: 3,
      keyframes: {
        x: [
          { index: 0, value: 0, tween: true },
          { index: 15, value: 150, tween: true, tweenMethod: 'sineInOut' },
          { index: 30, value: 50 },
        ],
        skin: [
          { index: 0, value: 'a' },
          { index: 15, value: '' },
        ],
        alpha: [{ index: 0, value: 0.5 }],
      },
    },
    { target: 99, keyframes: { x: [{ index: 0, value: 1 }] } },
  ],
  ...more,
})

/**
 * The image starts with values of its own, so a test can tell whether the timeline has written to
 * it yet.
 */
function show(animation: AnimationRecord) {
  const child = [{ type: 'Image', compId: 3, props: { skin: 'rest' } }]
  const view = engine.stage.addChild(new (layout({ type: 'View', child, animations: [animation] }))())
  const image = view.children[0] as Image
  const [timeline] = view.animations
  if (!timeline) throw new Error('no animation')
  return { view, image, timeline, state: () => [Math.round(image.x), image.skin, image.alpha] }
}

test('plays once by its keyframes, then tells that it is over', async () => {
  const { image, timeline, state } = show(shine())
  const ends: unknown[] = []
  expect(state()).toEqual([0, 'rest', 1])

  timeline.once('complete', ends, (name) => ends.push(name), ['first'])
  timeline.play(0, false)
  expect(state()).toEqual([0, 'a', 0.5])
  // What holds its value is written once: code may change it from then on.
  image.alpha = 1
  // Frame 7.5 is halfway from 0 to 150, hence 75. At frame 22.5 the eased way from 150 to 50 is
  // also half done, hence 100.
  await run(250)
  expect(state()).toEqual([75, 'a', 1])
  await run(250)
  expect(state()).toEqual([150, '', 1])
  await run(250)
  expect([...state(), timeline.isPlaying]).toEqual([100, '', 1, true])
  expect(ends).toEqual([])
  await run(250)
  expect([...state(), timeline.isPlaying]).toEqual([50, '', 1, false])
  // The further second shows that the end is told once and not again.
  await run(1000)
  expect(ends).toEqual(['first'])
})

test('a loop goes round until it is stopped, and nothing hears of an end', async () => {
  const { timeline, state } = show(shine({ action: 2 }))
  timeline.on('complete', timeline, () => expect.fail('a loop has no end'))
  // Frame 30 wraps to 0, which takes the tracks back to their first keyframes, so the skin is
  // written again. After 1750 ms frame 52.5 wraps to 22.5.
  await run(1000)
  expect(state()).toEqual([0, 'a', 0.5])
  await run(750)
  expect(state()).toEqual([100, '', 0.5])
  timeline.stop()
  await run(500)
  expect(timeline.isPlaying).toBe(false)
  expect(state()).toEqual([100, '', 0.5])
})

test('a start from the beginning replaces a play that is under way; the end of its layout ends it', async () => {
  const { view, timeline, state } = show(shine({ action: 1 }))
  let ends = 0
  timeline.on('complete', timeline, () => ends++)
  await run(900)
  // Without the restart the play would be over 100 ms later; 500 ms after it the timeline is only
  // at frame 15.
  timeline.play(0, false)
  await run(500)
  expect([...state(), ends]).toEqual([150, '', 0.5, 0])
  // Destroying the view must also release the timeline: the state stays, no end is told, and
  // nothing remains counted for it.
  view.destroy()
  await run(1000)
  expect([...state(), ends, engine.owners.count(timeline)]).toEqual([150, '', 0.5, 0, 0])
})
