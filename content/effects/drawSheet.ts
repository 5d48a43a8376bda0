/*
 * Renders the sheet of effect shapes and writes it to `public/res/effects.webp`. `draw` runs in a
 * browser page, because it needs a canvas, and hands the picture back as a data URL, which is
 * decoded here. Inside it `fill` computes eight shapes pixel by pixel, while `inCell` draws `seal`
 * and `charm` with lines. Both take their cells from `SHAPES`, the same layout from which
 * `pictureOf` reckons its rectangles, so after a cell is moved or resized the sheet must be drawn
 * anew.
 */
import { writeFileSync } from 'node:fs'
import { projectPath } from '../../scripts/content/files'
import { launchBrowser } from '../../tests/browser'
import { SHAPES, SHEET } from './sheet'

// Draws the shapes of which effects are made: tsx content/effects/drawSheet.ts
const browser = await launchBrowser()
const page = await browser.newPage()
// tsx wraps named functions in a call of this.
await page.evaluate('globalThis.__name = (named) => named')
const url = await page.evaluate(draw, { shapes: SHAPES, side: SHEET })
await browser.close()
/**
 * What precedes the first comma of a data URL is its type, not picture data.
 */
const file = Buffer.from(url.slice(url.indexOf(',') + 1), 'base64')
writeFileSync(projectPath('public/res/effects.webp'), file)
console.log(`effects.webp: ${Math.round(file.length / 1024)} KB`)

/** Runs in the browser and knows only what it is given. Black is the shape, white where it glows most. */
function draw({ shapes, side }: { shapes: typeof SHAPES; side: number }): string {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = side
  const c = canvas.getContext('2d') as CanvasRenderingContext2D

  const clamp = (value: number) => Math.min(1, Math.max(0, value))
  // Eases from 0 to 1 and stays flat outside the range. With `from` above `to` it falls instead:
  // `soft(1, 0.94, v)` is 0 at 1, 0.5 at 0.97 and 1 from 0.94 down. The two must differ, or it
  // divides by zero.
  const soft = (from: number, to: number, value: number) => {
    const share = clamp((value - from) / (to - from))
    return share * share * (3 - 2 * share)
  }
  // Scatters places over 0 to just under 1 without a random generator, so the same place gives the
  // same grain each time.
  const noiseAt = (x: number, y: number) => {
    const value = Math.sin(x * 127.1 + y * 311.7) * 43758.5453
    return value - Math.floor(value)
  }
  // Blends the values at the four whole-number corners around a place. Neighbouring squares share
  // corners, so no seams show.
  const noise = (x: number, y: number) => {
    const [i, j] = [Math.floor(x), Math.floor(y)]
    const [u, v] = [soft(0, 1, x - i), soft(0, 1, y - j)]
    const top = noiseAt(i, j) + (noiseAt(i + 1, j) - noiseAt(i, j)) * u
    const low = noiseAt(i, j + 1) + (noiseAt(i + 1, j + 1) - noiseAt(i, j + 1)) * u
    return top + (low - top) * v
  }
  // The weights add up to 1, so the sum stays between 0 and 1 like `noise` itself.
  const clouds = (x: number, y: number) =>
    noise(x, y) * 0.55 + noise(x * 2.1 + 9, y * 2.1) * 0.3 + noise(x * 4.3, y * 4.3 + 5) * 0.15

  /** Fills a cell from a function of the place, -1 to 1 and up, that answers strength and whiteness. */
  const fill = (shape: keyof typeof shapes, look: (x: number, y: number) => [number, number]) => {
    const [left, top, size] = shapes[shape]
    const image = c.createImageData(size, size)
    for (let row = 0; row < size; row++) {
      for (let column = 0; column < size; column++) {
        // Measured at pixel centres: with 256 columns x runs from about -0.996 to 0.996. Below, y
        // is turned over so that up is positive, unlike in `inCell`.
        const x = ((column + 0.5) / size) * 2 - 1
        const y = 1 - ((row + 0.5) / size) * 2
        // Nothing reaches the edge of its cell.
        const edge = soft(1, 0.94, Math.max(Math.abs(x), Math.abs(y)))
        const [strength, white] = look(x, y)
        const at = (row * size + column) * 4
        image.data.fill(clamp(white) * 255, at, at + 3)
        image.data[at + 3] = clamp(strength) * edge * 255
      }
    }
    // This replaces pixels, transparency included, and ignores any transform, hence the absolute
    // `left` and `top`.
    c.putImageData(image, left, top)
  }

  fill('glow', (x, y) => {
    const away = Math.hypot(x, y)
    const light = clamp(1 - away)
    return [light ** 1.9 * 0.8 + Math.exp(-away * away * 60) * 0.4, Math.exp(-away * away * 40)]
  })
  fill('spark', (x, y) => {
    const away = Math.hypot(x, y)
    const rays =
      Math.exp(-Math.abs(x) * 26 - Math.abs(y) * 3.2) + Math.exp(-Math.abs(y) * 26 - Math.abs(x) * 3.2)
    const strength = rays * 0.9 + Math.exp(-away * away * 90)
    return [strength * clamp(1.1 - away), Math.exp(-away * away * 60)]
  })
  fill('ring', (x, y) => {
    const away = Math.hypot(x, y)
    // `|| 1` avoids 0/0 at the exact centre. The noise is read by direction instead of angle,
    // since an angle jumps by a full turn at one side and would leave a seam there.
    const [nx, ny] = [x / (away || 1), y / (away || 1)]
    // Painted with a brush: here wet and broad, there dry and thin.
    const dry = 0.55 + 0.45 * noise(nx * 3 + 20, ny * 3 + away * 30)
    // Between 0.018 and 0.062, broadest toward the upper right, where (0.6, 0.8) points.
    const width = 0.034 + 0.016 * (nx * 0.6 + ny * 0.8) + 0.012 * noise(nx * 2 + 7, ny * 2 + 5)
    const line = Math.exp(-(((away - 0.84) / width) ** 2)) * dry
    const haze = Math.exp(-(((away - 0.8) / 0.11) ** 2)) * 0.28
    return [line * 0.95 + haze, line * 0.35]
  })
  fill('petal', (x, y) => {
    const up = (y + 0.86) / 1.72
    // Half the width of the petal at this height. Outside 0 to 1 it must be 0, because a
    // fractional power of a negative number is NaN. At `up` 0.42 the sine is about 1, which gives
    // 0.56 * 0.895, about 0.5.
    const half = up > 0 && up < 1 ? 0.56 * Math.sin(Math.PI * up ** 0.8) ** 0.8 * (1 - up * 0.25) : 0
    const inside = soft(0, 0.09, half - Math.abs(x))
    const vein = 1 - 0.3 * Math.exp(-Math.abs(x) * 30) * (1 - up)
    const rim = soft(0.16, 0, half - Math.abs(x))
    return [inside * (0.4 + 0.35 * up + 0.3 * rim) * vein, inside * (soft(0.7, 1, up) * 0.6 + rim * 0.25)]
  })
  fill('smoke', (x, y) => {
    const away = Math.hypot(x, y)
    // One cloud shifts the place at which the next is read, which bends its even blobs into wisps.
    const [wx, wy] = [clouds(x * 1.6 + 3, y * 1.6), clouds(x * 1.6 + 8, y * 1.6 + 6)]
    const cloud = clouds(x * 1.5 + wx * 1.3 + 11, y * 1.5 + wy * 1.3 + 4)
    return [soft(0.15, 0.95, cloud + 0.45 - away * 0.75) * soft(1, 0.2, away) * 0.8, 0]
  })
  fill('slash', (x, y) => {
    // A crescent: thick in its middle, thin at both ends.
    const [cx, cy] = [x, y + 0.55]
    const away = Math.hypot(cx, cy)
    const angle = Math.atan2(cx, cy)
    const along = clamp(1 - Math.abs(angle) / 1.25)
    const width = 0.19 * along ** 0.7
    const outer = soft(0.015, 0, away - 1.12)
    // In the middle, with `width` 0.19, strength grows from radius 0.796 to 0.987, so the crescent
    // fades inward while its outer edge stays sharp.
    const inner = soft(-0.02, width * 0.9, away - 1.12 + width * 1.6)
    const strokes = 0.7 + 0.3 * noise(away * 46, angle * 1.6)
    const strength = outer * inner * soft(0, 0.25, along) * strokes
    return [strength, strength * soft(1.04, 1.12, away) * 0.9]
  })
  fill('flame', (x, y) => {
    // A wide foot, a tip that licks to one side, and a smaller tongue beside it.
    const tongue = (lean: number, foot: number, height: number, width: number): number => {
      const up = (y + 0.88) / height
      if (up <= 0 || up >= 1) return 0
      const sway = foot + lean * up * up + 0.1 * Math.sin(up * 6.5) * up
      const half = width * Math.sin(Math.PI * up ** 0.55) ** 0.9 * (1 - up * 0.72)
      return half > 0 ? clamp(1 - Math.abs(x - sway) / half) : 0
    }
    const main = tongue(0.3, -0.06, 1.76, 0.72)
    // The larger of the two, not their sum, so the tongues merge without a brighter patch where
    // they overlap.
    const inside = Math.max(main, tongue(-0.36, 0.08, 1.15, 0.6))
    const rough = 0.82 + 0.18 * noise(x * 5, y * 3.5 + 2)
    const up = (y + 0.88) / 1.76
    return [
      soft(0, 0.6, inside) * soft(1.08, 0.45, up) * rough,
      soft(0.35, 1, main) * soft(0.3, 0.05, Math.abs(up - 0.24)),
    ]
  })
  fill('claw', (x, y) => {
    let strength = 0
    for (const [shift, length] of [
      [-0.42, 0.78],
      [0, 0.95],
      [0.42, 0.7],
    ] as const) {
      const along = y / length
      const bent = shift + 0.16 * (1 - along * along) - 0.1 * along
      // Beyond the tip of a claw the width is clamped to 0, and the test below then adds nothing
      // instead of dividing by it.
      const width = 0.075 * clamp(1 - along * along)
      strength += width > 0 ? soft(1, 0.35, Math.abs(x - bent) / width) : 0
    }
    return [strength * (0.75 + 0.25 * noise(x * 9, y * 34)), soft(0.8, 1, strength) * 0.8]
  })

  const stroke = (white: number, width: number) => {
    const tone = Math.round(white * 255)
    c.strokeStyle = c.fillStyle = `rgb(${tone}, ${tone}, ${tone})`
    c.lineWidth = width
    c.lineCap = 'round'
  }
  const inCell = (shape: keyof typeof shapes, paint: () => void) => {
    const [left, top, size] = shapes[shape]
    // First the haze around the lines, then the lines.
    for (const blur of [size / 26, size / 90, 0]) {
      c.save()
      c.translate(left + size / 2, top + size / 2)
      // From here on 1 is half a cell and y points down. Line widths scale too: 0.016 in the 512
      // cell is about 4 pixels.
      c.scale(size / 2, size / 2)
      c.filter = blur ? `blur(${blur}px)` : 'none'
      c.globalAlpha = blur ? 0.55 : 0.95
      paint()
      c.restore()
    }
  }
  const circle = (radius: number) => {
    c.beginPath()
    c.arc(0, 0, radius, 0, 2 * Math.PI)
    c.stroke()
  }

  // The eight signs around a lotus of eight petals.
  const SIGNS = [0b111, 0b011, 0b101, 0b001, 0b000, 0b100, 0b010, 0b110]
  inCell('seal', () => {
    stroke(0.35, 0.016)
    circle(0.93)
    circle(0.62)
    stroke(0.1, 0.008)
    circle(0.88)
    circle(0.3)
    SIGNS.forEach((sign, i) => {
      c.save()
      // Sign and lotus petal are both drawn at the top and turned by 45 degrees for each step.
      c.rotate((i * Math.PI) / 4)
      stroke(0.45, 0.026)
      for (let line = 0; line < 3; line++) {
        const y = -0.69 - line * 0.062
        // A set bit is a whole line, a clear one a broken line. Bit 0 is the innermost: `0b011`
        // has two whole lines inside and a broken one outside.
        const parts =
          sign & (1 << line)
            ? [[-0.13, 0.13]]
            : [
                [-0.13, -0.035],
                [0.035, 0.13],
              ]
        for (const [from, to] of parts as [number, number][]) {
          c.beginPath()
          c.moveTo(from, y)
          c.lineTo(to, y)
          c.stroke()
        }
      }
      stroke(0.2, 0.011)
      c.beginPath()
      c.moveTo(0, -0.3)
      c.bezierCurveTo(0.16, -0.38, 0.12, -0.5, 0, -0.59)
      c.bezierCurveTo(-0.12, -0.5, -0.16, -0.38, 0, -0.3)
      c.stroke()
      c.restore()
    })
    stroke(0.3, 0.012)
    c.beginPath()
    for (let i = 0; i <= 64; i++) {
      const angle = (i / 64) * 2 * Math.PI
      // The radius swings eight times between 0.15 and 0.25, so the flower stays inside the circle
      // of 0.3. Step 64 returns to the start and closes it.
      const radius = 0.2 + 0.05 * Math.cos(angle * 8)
      c.lineTo(Math.cos(angle) * radius, Math.sin(angle) * radius)
    }
    c.stroke()
  })

  // A strip of paper with a sign of command on it.
  inCell('charm', () => {
    stroke(0.15, 0.03)
    // Multiplied, not set, so that the paper keeps the share of each pass: 0.55 becomes 0.1925 and
    // 0.95 becomes 0.3325. The division below gives the pass its own value back before the lines.
    c.globalAlpha *= 0.35
    c.fillRect(-0.3, -0.82, 0.6, 1.64)
    c.globalAlpha /= 0.35
    c.strokeRect(-0.3, -0.82, 0.6, 1.64)
    stroke(0.6, 0.05)
    c.beginPath()
    c.moveTo(-0.16, -0.62)
    c.lineTo(0.16, -0.62)
    c.moveTo(0, -0.7)
    c.bezierCurveTo(0.02, -0.3, -0.2, -0.35, -0.13, -0.14)
    c.bezierCurveTo(-0.05, 0.06, 0.2, -0.1, 0.12, 0.14)
    c.bezierCurveTo(0.04, 0.34, -0.18, 0.22, -0.12, 0.42)
    c.bezierCurveTo(-0.06, 0.6, 0.12, 0.42, 0.04, 0.68)
    c.stroke()
  })
  return canvas.toDataURL('image/webp', 0.9)
}
