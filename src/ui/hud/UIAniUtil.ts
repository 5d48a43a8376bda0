import { LTween } from '../../core/screen/LTween'
import { Box } from '../../engine/display/Box'
import type { DisplayNode } from '../../engine/display/DisplayNode'
import { maskOf } from '../../engine/display/Drawing'
import { Sprite } from '../../engine/display/Sprite'

/** A breath makes a node larger by about so many pixels. */
const SWELL = 20

/** The band of light reaches so far beyond the node it slides over... */
const BEYOND = 10
const BAND_COLOR = '#fff6dc'
/** ...and takes so long for each pixel of its width. */
const MS_A_PIXEL = 4

/**
 * Draws the player's eye to a node, again and again with `delay` ms of rest. `LTween.clear` of the node ends
 * it and leaves the node as it is then.
 */
export class UIAniUtil {
  /** It swings out and comes to rest. */
  static swingTween(node: DisplayNode, delay = 2000, unit = 100): void {
    LTween.getClean(node, { loop: true })
      .wait(delay)
      .to({ rotation: 14 }, unit)
      .to({ rotation: -14 }, 1.6 * unit)
      .to({ rotation: 7 }, 1.2 * unit)
      .to({ rotation: -7 }, 0.8 * unit)
      .to({ rotation: 0 }, 0.6 * unit)
  }

  /** It swells twice. */
  static breatheTween(node: DisplayNode, delay = 2000, duration = 200): LTween {
    const rest = node.scaleX
    const peak = rest + SWELL / Math.max(node.width, node.height)
    return LTween.getClean(node, { loop: true })
      .to({ scaleX: peak, scaleY: peak }, duration)
      .to({ scaleX: rest, scaleY: rest }, duration)
      .repeat(1, 2)
      .wait(delay)
  }

  /** A band of light slides over it. Answers the band: to end it, clear that one's tweens and take it off. */
  static shineTween(node: DisplayNode, slant = 30, delay = 2000): Sprite {
    const { width, height } = node
    const [top, bottom] = [-BEYOND, height + BEYOND]
    const band = new Sprite()
    band.alpha = 0.3
    band.graphics.drawPoly(
      0,
      0,
      [top, top, top + slant, top, bottom, bottom, bottom - slant, bottom],
      BAND_COLOR,
    )
    band.x = -width
    node.addChild(band)
    if (!maskOf(node)) {
      const mask = node.addChild(new Box())
      mask.renderType = 'mask'
      mask.width = width
      mask.height = height
    }
    LTween.get(band, { loop: true })
      .wait(delay)
      .to({ x: width }, width * MS_A_PIXEL)
    return band
  }
}
