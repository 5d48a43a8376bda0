/*
 * Holds the painters of single panes, from windows and doors to charms and lanterns. A painter
 * fills the space from 0, 0 to its width and height, and the number, where it takes one, picks
 * pattern, colour or text. Later paint covers earlier, so the ground comes first, and frames and
 * letters go over it. Chance comes from the brush they share: another draw in one pane changes the
 * grain of those painted after it.
 */
import type { Brush } from './Brush'
import { lattice, type Shadow, sitter, vase } from './lattice'

const DARK = '#3d2a20'
const RED = '#6e3526'

/** Behind these windows. */
const SHADOWS: Readonly<Record<number, Shadow>> = { 3: sitter, 6: vase }

export function window(brush: Brush, w: number, h: number, i: number): void {
  const colour = i % 2 ? RED : DARK
  // The four patterns come in turn: window 3 has upright bars before the sitter, window 6 cracked
  // ice before the vase. The pane starts 14 in and the frame is 16 wide, so the frame hides the
  // pane's edge.
  lattice(brush, i % 4, colour, 14, 14, w - 28, h - 28, SHADOWS[i])
  brush.frame(colour, w, h, 16)
}

export function leaf(brush: Brush, w: number, h: number, i: number): void {
  const { c } = brush
  const colour = i < 3 ? DARK : RED
  // Shows as plain wood in the gaps between lattice, boards and frame.
  brush.fill(colour, 0, 0, w, h)
  // Leaves 0 to 2 are dark and the next ones red; both sets go through bars, steps and grid.
  lattice(brush, [3, 1, 0][i % 3] as number, colour, 11, 12, w - 22, h * 0.56)
  brush.wood(colour, 9, h * 0.62, w - 18, h * 0.08, false)
  brush.wood(colour, 9, h * 0.73, w - 18, h * 0.23, true)
  c.strokeStyle = 'rgba(255,214,170,.22)'
  c.lineWidth = 2
  c.strokeRect(17, h * 0.75, w - 34, h * 0.19)
  c.beginPath()
  // 0.845 is half way between 0.75 and 0.94, so the oval sits in the middle of the rectangle.
  c.ellipse(w / 2, h * 0.845, w * 0.2, h * 0.06, 0, 0, 7)
  c.stroke()
  brush.frame(colour, w, h, 9)
}

export function door(brush: Brush, w: number, h: number, i: number): void {
  const { c } = brush
  const colour = i < 2 ? '#23272b' : '#5b2a20'
  // Even leaves carry the ring near the right edge and odd ones near the left, so that the rings
  // of a pair lie side by side.
  const left = i % 2 === 0
  for (let k = 0; k < 3; k++) brush.wood(colour, (k * w) / 3, 0, w / 3, h, true)
  for (let k = 0; k < 5; k++) {
    for (let n = 0; n < 3; n++) {
      c.fillStyle = '#a98744'
      c.beginPath()
      // Studs sit in the middle of the three boards, in rows at 24, 112, 200, 288 and 376 pixels;
      // a shorter door loses the lower rows to the clip.
      c.arc((w * (n + 0.5)) / 3, 24 + k * 88, 4, 0, 7)
      c.fill()
    }
  }
  // Red paper with the sign for good fortune.
  c.save()
  c.translate(w / 2, h * 0.34)
  c.rotate(Math.PI / 4)
  brush.fill('#b8352a', -30, -30, 60, 60)
  // Turned back before writing: the paper stands on its corner, about 85 pixels across, while the
  // letter stays upright.
  c.rotate(-Math.PI / 4)
  brush.letters(left ? '福' : '安', '#2a1210', 42, 0, 1)
  c.restore()
  const ring = left ? w - 20 : 20
  c.fillStyle = '#c79a4a'
  c.beginPath()
  c.arc(ring, h * 0.56, 9, 0, 7)
  c.fill()
  c.strokeStyle = '#8a6a30'
  c.lineWidth = 3
  c.beginPath()
  c.arc(ring, h * 0.585, 11, 0, 7)
  c.stroke()
}

const LINES = ['灯照千家夜', '船归万里秋', '月明知水静', '风定觉花香', '旧雨来今夜', '孤灯照故人']

export function couplet(brush: Brush, w: number, h: number, i: number): void {
  const { c } = brush
  brush.fill('#b23327', 0, 0, w, h)
  // Five draws for each of the forty blots, 200 in all.
  for (let k = 0; k < 40; k++)
    brush.fill(
      `rgba(${brush.random() < 0.5 ? '60,10,8' : '255,150,110'},.13)`,
      brush.random() * w,
      brush.random() * h,
      3 + brush.random() * 14,
      2 + brush.random() * 8,
    )
  c.strokeStyle = '#d9a441'
  c.lineWidth = 2
  c.strokeRect(4, 4, w - 8, h - 8)
  // Five letters stand at 38, 94, 150, 206 and 262. A number past the end of `LINES` gives
  // undefined, which cannot be spread and throws, so there must be a line for each couplet.
  brush.upright(LINES[i] as string, '#1d0f0d', 44, w / 2, 38, 56)
}

const NAMES = ['听潮楼', '回春堂', '半日闲', '留灯处', '无名祠', '归去来', '引魂渡']

export function board(brush: Brush, w: number, h: number, i: number): void {
  const { c } = brush
  brush.wood(i % 3 === 1 ? '#5b2a20' : '#20242a', 0, 0, w, h, false)
  c.strokeStyle = '#a98744'
  c.lineWidth = 4
  c.strokeRect(5, 5, w - 10, h - 10)
  ;[...(NAMES[i] as string)].forEach((letter, k) => {
    // Meant for three letters: they fall 76 left of the middle, on it and 76 right of it.
    brush.letters(letter, '#e2b65c', 58, w / 2 + (k - 1) * 76, h / 2 + 2)
  })
}

const WARES = ['茶', '酒', '药', '米', '香']
/**
 * Goes by the same number as `WARES`. Number 2 is the pale one, which is why it gets a red disc
 * and a light letter.
 */
const DYES = ['#2f4a70', '#9c3327', '#d8cbb0', '#2f4a70', '#8a5a2c']

export function cloth(brush: Brush, w: number, h: number, i: number): void {
  const { c } = brush
  brush.fill(DYES[i] as string, 0, 0, w, h)
  for (let k = 0; k < 90; k++) brush.fill('rgba(0,0,0,.06)', 0, brush.random() * h, w, 1)
  c.beginPath()
  c.arc(w / 2, h * 0.42, 46, 0, 7)
  c.fillStyle = i === 2 ? '#9c3327' : '#e9dfc6'
  c.fill()
  brush.letters(WARES[i] as string, i === 2 ? '#f0e6d0' : '#1d2126', 74, w / 2, h * 0.425)
  brush.fill(i === 2 ? '#9c3327' : '#e9dfc6', 0, h - 18, w, 6)
}

export function shop(brush: Brush, w: number, h: number, i: number): void {
  const { c } = brush
  brush.paper(0, 0, w, h)
  const things = ['#4c2c18', '#6b3f20', '#3a2418']
  for (let shelf = 0; shelf < 3; shelf++) {
    const floor = h * (0.36 + shelf * 0.31)
    let x = 8
    // A thing starts before w - 26 and may be 38 wide, so it can run 12 past the edge, where the
    // clip cuts it. Each round moves on by at least 20, so the loop ends. It takes four draws
    // whatever the shop sells.
    while (x < w - 26) {
      const wide = 14 + brush.random() * 24
      const high = 20 + brush.random() * (shelf === 2 ? 44 : 34)
      c.fillStyle = things[Math.floor(brush.random() * 3)] as string
      if (i === 0) {
        c.beginPath()
        c.ellipse(x + wide / 2, floor - high * 0.42, wide / 2, high * 0.42, 0, 0, 7)
        c.rect(x + wide * 0.3, floor - high, wide * 0.4, high * 0.4)
        c.fill()
      } else if (i === 1) {
        c.fillRect(x, floor - high, wide, high)
        brush.fill('#e9d6ae', x + wide * 0.25, floor - high * 0.75, wide * 0.5, high * 0.35)
      } else {
        c.beginPath()
        c.moveTo(x, floor)
        c.lineTo(x + wide, floor)
        c.lineTo(x + wide * 0.8, floor - high)
        c.lineTo(x + wide * 0.2, floor - high)
        c.fill()
      }
      x += wide + 6 + brush.random() * 10
    }
    brush.fill('#3a2418', 0, floor, w, 7)
  }
  // Posts come last and cover the things that run under them.
  for (const at of [0, 0.335, 0.665, 0.985]) brush.fill('#33211a', at * w, 0, 7, h)
}

export function shutters(brush: Brush, w: number, h: number): void {
  for (let i = 0; i < 9; i++) brush.wood(i % 2 ? '#4a3226' : '#412b21', (i * w) / 9, 0, w / 9, h, true)
  brush.fill('#2c1e18', 0, h * 0.3, w, 9)
}

export function scroll(brush: Brush, w: number, h: number, i: number): void {
  const { c } = brush
  brush.fill('#8d7f5f', 0, 0, w, h)
  brush.fill('#e9dec2', 12, 26, w - 24, h - 52)
  c.fillStyle = 'rgba(40,48,50,.5)'
  // Four ridges, each lower, flatter and darker than the one before: they stand on 0.5 to 0.8 of
  // the height and rise 30 down to 15 pixels. The sine without its sign makes round humps with
  // sharp dips, and number and layer shift it, so scrolls differ without any chance.
  for (let layer = 0; layer < 4; layer++) {
    c.beginPath()
    c.moveTo(12, h * (0.5 + layer * 0.1))
    for (let x = 12; x <= w - 12; x += 8) {
      c.lineTo(
        x,
        h * (0.5 + layer * 0.1) - (30 - layer * 5) * Math.abs(Math.sin(x / (17 + layer * 9) + i * 2 + layer)),
      )
    }
    c.lineTo(w - 12, h - 26)
    c.lineTo(12, h - 26)
    c.fillStyle = `rgba(40,48,50,${0.14 + layer * 0.07})`
    c.fill()
  }
  brush.letters('月', '#2a2522', 26, w - 34, 56)
  brush.fill('#b23327', w - 42, 76, 15, 15)
  brush.fill('#3d2a20', 0, 0, w, 9)
  brush.fill('#3d2a20', 0, h - 9, w, 9)
}

export function grille(brush: Brush, w: number, h: number, i: number): void {
  const { c } = brush
  brush.fill('#171d20', 0, 0, w, h)
  c.strokeStyle = '#8f979a'
  c.lineWidth = 7
  const [nx, ny] = [5, 4]
  // Counts to the far edge too, six by five shapes for five by four fields, so that the pattern
  // runs on under the frame.
  for (let a = 0; a <= nx; a++) {
    for (let b = 0; b <= ny; b++) {
      const [x, y] = [(a * w) / nx, (b * h) / ny]
      // A new path for each shape, or a line would join an arc to the shape before it.
      c.beginPath()
      if (i === 0) {
        c.moveTo(x, y - h / ny / 2)
        c.lineTo(x + w / nx / 2, y)
        c.lineTo(x, y + h / ny / 2)
        c.lineTo(x - w / nx / 2, y)
        c.closePath()
      } else if (i === 1) c.arc(x, y, w / nx / 1.9, 0, 7)
      else c.arc(x, y + h / ny / 2, w / nx / 2, Math.PI, 2 * Math.PI)
      c.stroke()
    }
  }
  brush.frame('#59636a', w, h, 11)
}

export function charm(brush: Brush, w: number, h: number, i: number): void {
  const { c } = brush
  brush.fill(i % 2 ? '#d9b45c' : '#dcc07a', 0, 0, w, h)
  c.strokeStyle = '#a8281d'
  c.lineWidth = 2.5
  c.beginPath()
  c.moveTo(w / 2, 8)
  // Sixteen points down the strip, by chance between 0.2 and 0.8 of the width. At a height of 186
  // they are 10 apart, from 12 to 162.
  for (let k = 0; k < 16; k++) c.lineTo(w * (0.2 + 0.6 * brush.random()), 12 + (k * (h - 26)) / 16)
  c.stroke()
  c.beginPath()
  c.arc(w / 2, 20, 8, 0, 7)
  c.stroke()
  brush.letters(['敕', '镇', '安', '令'][i] as string, '#a8281d', 26, w / 2, h * 0.55)
}

export function lantern(brush: Brush, w: number, h: number, i: number): void {
  const { c } = brush
  const glow = c.createLinearGradient(0, 0, 0, h)
  // Number 0 is the pale lantern, the others are red. Edge and rim come back below the heart, so
  // the light is strongest a little under the middle.
  const [rim, edge, heart] = i ? ['#c23a22', '#f0604a', '#ff9478'] : ['#c98f5c', '#f2d9b0', '#fff8e8']
  glow.addColorStop(0, rim)
  glow.addColorStop(0.22, edge)
  glow.addColorStop(0.58, heart)
  glow.addColorStop(0.85, edge)
  glow.addColorStop(1, rim)
  c.fillStyle = glow
  c.fillRect(0, 0, w, h)
  // Bamboo hoops behind the paper.
  for (let k = 1; k < 9; k++)
    brush.fill(i ? 'rgba(120,20,10,.35)' : 'rgba(140,80,30,.3)', 0, (k * h) / 9, w, 2)
  brush.letters(i ? '渡' : '灯', i ? '#5e120b' : '#4a2413', 66, w / 2, h * 0.51)
}
