/*
 * Ages a piece of whitewashed wall. Stains of rain and damp come first, then the number picks what
 * lies over them: cracks, bare bricks, a bamboo's shadow, a creeper or, from 5 on, notices. The
 * helpers share one context, so whoever sets a blur, a clip or a turn takes it back before
 * returning. Most places are fixed in pixels and do not grow with the pane.
 */
import type { Brush } from './Brush'

/** What years do to whitewash: each piece has a story of its own. */
export function wall(brush: Brush, w: number, h: number, i: number): void {
  weather(brush, w, h)
  if (i === 0) {
    crack(brush, 70, 30, 8, 24)
    crack(brush, 262, 340, -7, -17, 1.9)
  } else if (i === 1) {
    crack(brush, 112, 250, 9, -20)
    bricks(brush, 92, 306, 78, 60)
  } else if (i === 2) {
    crack(brush, 226, 262, 5, -19)
    // Its middle is 8 above the ground, so nearly half of the hole falls outside the pane.
    bricks(brush, 206, h - 8, 96, 66)
  } else if (i === 3) bamboo(brush, h)
  else if (i === 4) {
    creeper(brush, 90, h + 4, 1.6, 32)
    creeper(brush, 128, h + 4, 4.2, 24)
    creeper(brush, 70, h + 4, -0.6, 16)
  } else {
    notice(brush, '寻人', 118, 150, -0.05)
    notice(brush, '无渡', 184, 162, 0.04)
  }
}

/** A closed line around a place, never the same one. */
function blot(brush: Brush, x: number, y: number, wide: number, high: number): void {
  const { c } = brush
  const count = 22
  const points = Array.from({ length: count }, (_, i) => {
    // Points lie between 0.55 and 1.15 of the given size; `bricks` relies on that when it fills
    // 1.3 of it.
    const size = 0.55 + 0.6 * brush.random()
    const angle = (i / count) * 2 * Math.PI
    return [x + Math.cos(angle) * wide * size, y + Math.sin(angle) * high * size] as const
  })
  c.beginPath()
  points.forEach(([px, py], i) => {
    // Curves run from the middle of one side to the middle of the next and bend towards the point
    // between, so there are no corners. The last, for i = 21, bends towards point 0 and ends where
    // the first began.
    const [qx, qy] = points[(i + 1) % count] as readonly [number, number]
    if (i === 0) c.moveTo((px + qx) / 2, (py + qy) / 2)
    const [rx, ry] = points[(i + 2) % count] as readonly [number, number]
    c.quadraticCurveTo(qx, qy, (qx + rx) / 2, (qy + ry) / 2)
  })
  c.closePath()
}

/** Plaster has fallen here, and bricks are seen. */
function bricks(brush: Brush, x: number, y: number, wide: number, high: number): void {
  const { c } = brush
  // Leaves its line as the context's current path, which both strokes and the clip below use.
  // Nothing in between may begin a new path; `fill` does not, because fillRect leaves the path
  // alone.
  blot(brush, x, y, wide, high)
  c.save()
  // The plaster's edge is pale, and throws a shadow on the bricks.
  c.strokeStyle = 'rgba(150,155,148,.55)'
  c.lineWidth = 9
  // Before the clip, so that the outer half of the line stays on the plaster; the bricks cover the
  // inner half.
  c.stroke()
  c.clip()
  brush.fill('#565b58', x - wide * 1.3, y - high * 1.3, wide * 2.6, high * 2.6)
  const [long, flat] = [38, 13]
  for (let row = 0; row * flat < high * 2.6; row++) {
    // Starts one brick early, because odd rows are moved right by half a brick, 19 pixels, and
    // would leave a gap.
    for (let k = -1; k * long < wide * 2.6; k++) {
      const tone = 112 + Math.floor(brush.random() * 44)
      const left = x - wide * 1.3 + k * long + (row % 2 ? long / 2 : 0)
      const top = y - high * 1.3 + row * flat
      // The 2.5 pixels left free show the ground as mortar.
      brush.fill(`rgb(${tone},${tone + 2},${tone - 5})`, left + 1, top + 1, long - 2.5, flat - 2.5)
      brush.fill('rgba(255,255,255,.13)', left + 1, top + 1, long - 2.5, 2)
    }
  }
  c.strokeStyle = 'rgba(20,26,26,.5)'
  c.lineWidth = 7
  c.translate(0, 2)
  c.stroke()
  c.restore()
}

function crack(brush: Brush, x: number, y: number, dx: number, dy: number, wide = 2.4): void {
  const { c } = brush
  c.strokeStyle = 'rgba(60,66,62,.6)'
  for (let i = 0; i < 9; i++) {
    const [nx, ny] = [x + dx + (brush.random() - 0.5) * 22, y + dy + (brush.random() - 0.5) * 12]
    // With a width of 2.4 the nine pieces thin down to 0.48.
    c.lineWidth = wide * (1 - i / 10)
    c.beginPath()
    c.moveTo(x, y)
    c.lineTo(nx, ny)
    c.stroke()
    // A branch leaves after the fourth piece. At 1.5 it is under the limit of 2, so it does not
    // branch again, and neither does a crack of 1.9. From a way of 8, 24 the branch gets -0.4,
    // 16.8.
    if (i === 3 && wide > 2) crack(brush, nx, ny, -dx * 0.8 + 6, dy * 0.7, 1.5)
    ;[x, y] = [nx, ny]
  }
}

/** Rain has run down from the eaves, and damp has risen from the ground. */
function weather(brush: Brush, w: number, h: number): void {
  const { c } = brush
  // Holds until it is set to 'none' below; left on, it would blur whatever is painted next.
  c.filter = 'blur(2.5px)'
  for (let i = 0; i < 15; i++) {
    const [x, wide, long] = [
      24 + brush.random() * (w - 60),
      4 + brush.random() * 17,
      h * (0.16 + 0.5 * brush.random()),
    ]
    const run = c.createLinearGradient(0, 0, 0, long)
    run.addColorStop(0, 'rgba(96,108,102,0)')
    run.addColorStop(0.2, `rgba(96,108,102,${0.1 + 0.16 * brush.random()})`)
    run.addColorStop(1, 'rgba(96,108,102,0)')
    c.fillStyle = run
    c.beginPath()
    // Centred on the upper edge, so that only the lower half is seen, as a streak from the eaves.
    c.ellipse(x, 0, wide / 2, long, 0, 0, 7)
    c.fill()
  }
  c.filter = 'none'
  for (let i = 0; i < 26; i++) {
    const size = 12 + brush.random() * 26
    // Keeps the patch 8 pixels off both sides: x - size is at least 8, x + size at most w - 8.
    const x = size + 8 + brush.random() * (w - 2 * size - 16)
    // Two draws multiplied crowd the patches near the ground; none has its middle higher than 0.34
    // of the height.
    const y = h - brush.random() * brush.random() * h * 0.34
    const damp = c.createRadialGradient(x, y, 0, x, y, size)
    damp.addColorStop(0, `rgba(92,108,84,${0.12 + 0.14 * brush.random()})`)
    damp.addColorStop(1, 'rgba(92,108,84,0)')
    c.fillStyle = damp
    c.fillRect(x - size, y - size, 2 * size, 2 * size)
  }
}

/** A creeper that has climbed from the ground. */
function creeper(brush: Brush, x: number, y: number, dx: number, long: number): void {
  const { c } = brush
  for (let i = 0; i < long; i++) {
    // Climbs 7 to 11 pixels a piece, so 32 pieces reach 224 to 352 up.
    const [nx, ny] = [x + dx + (brush.random() - 0.5) * 9, y - 7 - brush.random() * 4]
    c.strokeStyle = '#4a463a'
    c.lineWidth = 2.6 - (2 * i) / long
    c.beginPath()
    c.moveTo(x, y)
    c.lineTo(nx, ny)
    c.stroke()
    ;[x, y] = [nx, ny]
    for (let k = 0; k < 5; k++) {
      const [lx, ly] = [x + (brush.random() - 0.5) * 48, y + (brush.random() - 0.5) * 24]
      const size = 4.5 + brush.random() * 5
      const tone = brush.random()
      c.fillStyle = 'rgba(40,52,46,.45)'
      c.beginPath()
      c.ellipse(lx + 2, ly + 4, size, size * 0.8, 0, 0, 7)
      c.fill()
      // One draw moves all three channels together, from dark green to pale.
      c.fillStyle = `rgb(${52 + tone * 52},${84 + tone * 56},${66 + tone * 34})`
      c.beginPath()
      c.moveTo(lx, ly + size * 1.2)
      c.quadraticCurveTo(lx - size * 1.3, ly, lx, ly - size)
      c.quadraticCurveTo(lx + size * 1.3, ly, lx, ly + size * 1.2)
      c.fill()
    }
  }
}

/** The moon throws the shadow of a bamboo on the wall. */
function bamboo(brush: Brush, h: number): void {
  const { c } = brush
  c.filter = 'blur(1.8px)'
  for (const [foot, lean, tall] of [
    [96, 26, 0.92],
    [150, 44, 0.74],
    [196, 12, 0.84],
  ] as const) {
    // Height grows evenly and the lean with the square, so the stem bends more towards its tip:
    // the first is 6.5 aside at half its height and 26 at the top.
    const at = (share: number) => [foot + lean * share * share, h * (1 - tall * share)] as const
    c.strokeStyle = c.fillStyle = 'rgba(84,104,110,.42)'
    c.lineWidth = 5
    c.beginPath()
    c.moveTo(foot, h)
    for (let i = 1; i <= 8; i++) c.lineTo(...at(i / 8))
    c.stroke()
    for (let i = 3; i <= 9; i++) {
      const [x, y] = at(i / 9)
      for (let k = 0; k < 5; k++) {
        // From -0.125 to 1.125 of a half turn. As y points down, the leaves hang or rise only a
        // little.
        const angle = Math.PI * (0.5 + (brush.random() - 0.5) * 1.25)
        const long = 26 + brush.random() * 24
        const [dx, dy] = [Math.cos(angle) * long, Math.sin(angle) * long]
        c.beginPath()
        c.moveTo(x, y)
        // Out on one side and back on the other, which makes a leaf pointed at both ends.
        c.quadraticCurveTo(x + dx * 0.5 - dy * 0.13, y + dy * 0.5 + dx * 0.13, x + dx, y + dy)
        c.quadraticCurveTo(x + dx * 0.5 + dy * 0.13, y + dy * 0.5 - dx * 0.13, x, y)
        c.fill()
      }
    }
  }
  c.filter = 'none'
}

function notice(brush: Brush, text: string, x: number, y: number, turn: number): void {
  const { c } = brush
  c.save()
  c.translate(x, y)
  c.rotate(turn)
  brush.fill('rgba(60,64,58,.4)', -24, -31, 52, 68)
  // Lies two left of and three above the dark sheet, which so becomes its shadow.
  brush.fill('#d8c79c', -26, -34, 52, 68)
  brush.fill('rgba(120,90,50,.25)', -26, 20, 52, 14)
  brush.upright(text, '#3a2a22', 29, 0, -15, 30)
  c.restore()
}
