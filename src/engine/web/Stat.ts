/*
 * Counts and times the work of drawing and shows the averages as text. It puts its own functions
 * in place of four draw functions of the canvas's WebGL2 context, so that calls and triangles add
 * up while others draw. `tick` adds the time of game steps, and `frame` turns the sums into text
 * and starts them anew.
 */
import { panel } from './debugPanel'

const REFRESH_MS = 500

/** What a frame costs, written over the game. */
export class Stat {
  private readonly box = panel('left: 8px')
  private since = performance.now()
  private frames = 0
  private ticks = 0
  private tickMs = 0
  private calls = 0
  private triangles = 0

  constructor(canvas: HTMLCanvasElement) {
    const gl = canvas.getContext('webgl2') as WebGL2RenderingContext
    // Lines and points count as calls only. Six corners in 50 copies make 6 / 3 * 50 = 100
    // triangles; a strip of four corners makes two.
    const count = (mode: number, corners: number, copies = 1) => {
      this.calls++
      if (mode === gl.TRIANGLES) this.triangles += (corners / 3) * copies
      else if (mode === gl.TRIANGLE_STRIP) this.triangles += (corners - 2) * copies
    }
    // Taken before they are replaced, or each new function would call itself. They need `gl` as
    // `this`, hence `apply`.
    const { drawArrays, drawElements, drawArraysInstanced, drawElementsInstanced } = gl
    gl.drawArrays = (...given) => {
      count(given[0], given[2])
      drawArrays.apply(gl, given)
    }
    gl.drawElements = (...given) => {
      count(given[0], given[1])
      drawElements.apply(gl, given)
    }
    gl.drawArraysInstanced = (...given) => {
      count(given[0], given[2], given[3])
      drawArraysInstanced.apply(gl, given)
    }
    gl.drawElementsInstanced = (...given) => {
      count(given[0], given[1], given[4])
      drawElementsInstanced.apply(gl, given)
    }
  }

  tick(step: () => void): void {
    const start = performance.now()
    step()
    this.tickMs += performance.now() - start
    this.ticks++
  }

  frame(now: number): void {
    this.frames++
    const passed = now - this.since
    if (passed < REFRESH_MS) return
    // 30 frames in 500 ms give 60 a second. Without a tick the last line shows 0.00, not NaN.
    this.box.textContent = [
      `${Math.round((this.frames * 1000) / passed)} frames a second`,
      `${Math.round(this.calls / this.frames)} draw calls`,
      `${Math.round(this.triangles / this.frames)} triangles`,
      `${(this.tickMs / Math.max(1, this.ticks)).toFixed(2)} ms a tick`,
    ].join('\n')
    this.since = now
    this.frames = this.ticks = this.tickMs = this.calls = this.triangles = 0
  }
}
