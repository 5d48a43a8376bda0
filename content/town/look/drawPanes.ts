import { readFileSync, writeFileSync } from 'node:fs'
import { projectPath } from '../../../scripts/content/files'
import { launchBrowser } from '../../../tests/browser'
import { PANES, SHEET } from './panes'

const FONT = 'content/art/node_modules/@expo-google-fonts/ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf'

// Draws the sheet of windows, doors, signs and paper: tsx content/town/look/drawPanes.ts
const browser = await launchBrowser()
const page = await browser.newPage()
const font = readFileSync(projectPath(FONT)).toString('base64')
// tsx wraps named functions in a call of this.
await page.evaluate('globalThis.__name = (named) => named')
const url = await page.evaluate(draw, { panes: PANES, sheet: SHEET, font })
await browser.close()
writeFileSync(
  projectPath('content/town/look/panes.webp'),
  Buffer.from(url.slice(url.indexOf(',') + 1), 'base64'),
)

/** Runs in the browser and knows only what it is given. */
async function draw({
  panes,
  sheet,
  font,
}: {
  panes: typeof PANES
  sheet: typeof SHEET
  font: string
}): Promise<string> {
  const brush = new FontFace('brush', `url(data:font/ttf;base64,${font})`)
  document.fonts.add(await brush.load())
  const canvas = document.createElement('canvas')
  canvas.width = sheet.width
  canvas.height = sheet.height
  const c = canvas.getContext('2d') as CanvasRenderingContext2D
  c.fillStyle = '#4a3428'
  c.fillRect(0, 0, sheet.width, sheet.height)

  let state = 7
  const random = () => {
    state = (state * 16807) % 2147483647
    return state / 2147483647
  }
  type Box = readonly [number, number, number, number]
  const inside = ([x, y, w, h]: Box, paint: (w: number, h: number) => void) => {
    c.save()
    c.beginPath()
    c.rect(x - 1, y - 1, w + 2, h + 2)
    c.clip()
    c.translate(x, y)
    paint(w, h)
    c.restore()
  }
  const fill = (colour: string, x: number, y: number, w: number, h: number) => {
    c.fillStyle = colour
    c.fillRect(x, y, w, h)
  }
  const grain = (x: number, y: number, w: number, h: number, upright: boolean, strength = 0.16) => {
    for (let i = 0; i < (w * h) / 260; i++) {
      c.fillStyle =
        random() < 0.5
          ? `rgba(0,0,0,${strength * random()})`
          : `rgba(255,220,190,${strength * 0.6 * random()})`
      const long = 12 + random() * 60
      if (upright) c.fillRect(x + random() * w, y + random() * h - long / 2, 1 + random(), long)
      else c.fillRect(x + random() * w - long / 2, y + random() * h, long, 1 + random())
    }
  }
  const wood = (colour: string, x: number, y: number, w: number, h: number, upright = h > w) => {
    c.save()
    c.beginPath()
    c.rect(x, y, w, h)
    c.clip()
    fill(colour, x, y, w, h)
    grain(x, y, w, h, upright)
    c.restore()
    c.strokeStyle = 'rgba(0,0,0,.45)'
    c.lineWidth = 1
    c.strokeRect(x + 0.5, y + 0.5, w - 1, h - 1)
  }
  const paper = (x: number, y: number, w: number, h: number) => {
    const light = c.createRadialGradient(
      x + w / 2,
      y + h * 0.6,
      4,
      x + w / 2,
      y + h * 0.6,
      Math.max(w, h) * 0.75,
    )
    light.addColorStop(0, '#fff6e2')
    light.addColorStop(1, '#d9c9a6')
    c.fillStyle = light
    c.fillRect(x, y, w, h)
  }
  /** Patterns of thin wood before paper. */
  const lattice = (kind: number, colour: string, x: number, y: number, w: number, h: number, shadow = -1) => {
    paper(x, y, w, h)
    c.save()
    c.beginPath()
    c.rect(x, y, w, h)
    c.clip()
    if (shadow === 0) {
      // Somebody sits behind the paper.
      c.fillStyle = 'rgba(90,52,24,.78)'
      c.beginPath()
      c.ellipse(x + w * 0.56, y + h * 0.56, w * 0.1, h * 0.12, 0, 0, 7)
      c.ellipse(x + w * 0.6, y + h * 0.42, w * 0.05, h * 0.05, 0, 0, 7)
      c.fill()
      c.beginPath()
      c.ellipse(x + w * 0.56, y + h * 1.02, w * 0.24, h * 0.36, 0, 0, 7)
      c.fill()
    } else if (shadow === 1) {
      // A vase with a branch.
      c.fillStyle = 'rgba(90,52,24,.7)'
      c.beginPath()
      c.ellipse(x + w * 0.36, y + h * 0.86, w * 0.1, h * 0.15, 0, 0, 7)
      c.fill()
      c.strokeStyle = 'rgba(90,52,24,.7)'
      c.lineWidth = 3
      for (const [dx, dy] of [
        [0.2, -0.42],
        [-0.1, -0.5],
        [0.34, -0.3],
      ] as const) {
        c.beginPath()
        c.moveTo(x + w * 0.36, y + h * 0.75)
        c.quadraticCurveTo(
          x + w * (0.36 + dx * 0.2),
          y + h * (0.75 + dy * 0.7),
          x + w * (0.36 + dx),
          y + h * (0.75 + dy),
        )
        c.stroke()
        for (let i = 0; i < 4; i++) {
          c.beginPath()
          c.arc(x + w * (0.36 + dx * (0.5 + i * 0.17)), y + h * (0.75 + dy * (0.62 + i * 0.13)), 3.4, 0, 7)
          c.fill()
        }
      }
    }
    c.strokeStyle = colour
    const line = (x0: number, y0: number, x1: number, y1: number, wide = 5) => {
      c.lineWidth = wide
      c.beginPath()
      c.moveTo(x + x0 * w, y + y0 * h)
      c.lineTo(x + x1 * w, y + y1 * h)
      c.stroke()
    }
    const columns = Math.max(3, Math.round(w / 26))
    const rows = Math.max(3, Math.round(h / 26))
    if (kind === 0) {
      for (let i = 1; i < columns; i++) line(i / columns, 0, i / columns, 1, 4.5)
      for (let i = 1; i < rows; i++) line(0, i / rows, 1, i / rows, 4.5)
    } else if (kind === 1) {
      // Steps and crosses.
      const [a, b] = [0.24, 0.76]
      for (const [x0, y0, x1, y1] of [
        [a, 0, a, 1],
        [b, 0, b, 1],
        [0, a, 1, a],
        [0, b, 1, b],
        [0.5, 0, 0.5, a],
        [0.5, b, 0.5, 1],
        [0, 0.5, a, 0.5],
        [b, 0.5, 1, 0.5],
        [a, 0.4, 0.4, 0.4],
        [0.4, a, 0.4, 0.4],
        [b, 0.6, 0.6, 0.6],
        [0.6, b, 0.6, 0.6],
        [0.6, a, 0.6, 0.4],
        [0.6, 0.4, b, 0.4],
        [0.4, b, 0.4, 0.6],
        [0.4, 0.6, a, 0.6],
        [0.12, 0, 0.12, 1],
        [0.88, 0, 0.88, 1],
      ] as const) {
        line(x0, y0, x1, y1, 5)
      }
    } else if (kind === 2) {
      // Cracked ice.
      const points = Array.from(
        { length: 15 },
        (_, i) =>
          [((i % 4) + 0.2 + random() * 0.6) / 4, (Math.floor(i / 4) + 0.2 + random() * 0.6) / 4] as const,
      )
      points.forEach(([px, py], i) => {
        const near = points
          .map(([qx, qy], k) => ({ k, way: Math.hypot(px - qx, py - qy), qx, qy }))
          .filter(({ k }) => k > i)
          .sort((p, q) => p.way - q.way)
        for (const { qx, qy } of near.slice(0, 2)) line(px, py, qx, qy, 4.5)
        if (px < 0.25) line(px, py, 0, py + 0.05, 4.5)
        if (px > 0.75) line(px, py, 1, py - 0.05, 4.5)
        if (py < 0.25) line(px, py, px + 0.05, 0, 4.5)
        if (py > 0.75) line(px, py, px - 0.05, 1, 4.5)
      })
    } else {
      // Upright bars, tied in the middle.
      for (let i = 1; i < columns; i++) line(i / columns, 0, i / columns, 1, 5)
      for (const at of [0.16, 0.2, 0.48, 0.52, 0.8, 0.84]) line(0, at, 1, at, 4)
    }
    c.restore()
  }
  const frame = (colour: string, w: number, h: number, wide: number) => {
    wood(colour, 0, 0, w, wide, false)
    wood(colour, 0, h - wide, w, wide, false)
    wood(colour, 0, 0, wide, h, true)
    wood(colour, w - wide, 0, wide, h, true)
  }
  const letters = (text: string, colour: string, size: number, x: number, y: number) => {
    c.font = `${size}px brush`
    c.textAlign = 'center'
    c.textBaseline = 'middle'
    c.fillStyle = colour
    c.fillText(text, x, y)
  }
  const upright = (text: string, colour: string, size: number, x: number, y: number, step: number) => {
    ;[...text].forEach((letter, i) => {
      letters(letter, colour, size, x, y + i * step)
    })
  }

  const DARK = '#3d2a20'
  const RED = '#6e3526'
  panes.window.forEach((box, i) => {
    inside(box, (w, h) => {
      const colour = i % 2 ? RED : DARK
      lattice(i % 4, colour, 14, 14, w - 28, h - 28, i === 3 ? 0 : i === 6 ? 1 : -1)
      frame(colour, w, h, 16)
    })
  })
  panes.leaf.forEach((box, i) => {
    inside(box, (w, h) => {
      const colour = i < 3 ? DARK : RED
      fill(colour, 0, 0, w, h)
      lattice([3, 1, 0][i % 3] as number, colour, 11, 12, w - 22, h * 0.56)
      wood(colour, 9, h * 0.62, w - 18, h * 0.08, false)
      wood(colour, 9, h * 0.73, w - 18, h * 0.23, true)
      c.strokeStyle = 'rgba(255,214,170,.22)'
      c.lineWidth = 2
      c.strokeRect(17, h * 0.75, w - 34, h * 0.19)
      c.beginPath()
      c.ellipse(w / 2, h * 0.845, w * 0.2, h * 0.06, 0, 0, 7)
      c.stroke()
      frame(colour, w, h, 9)
    })
  })
  panes.door.forEach((box, i) => {
    inside(box, (w, h) => {
      const colour = i < 2 ? '#23272b' : '#5b2a20'
      const left = i % 2 === 0
      for (let k = 0; k < 3; k++) wood(colour, (k * w) / 3, 0, w / 3, h, true)
      for (let k = 0; k < 5; k++) {
        for (let n = 0; n < 3; n++) {
          c.fillStyle = '#a98744'
          c.beginPath()
          c.arc((w * (n + 0.5)) / 3, 24 + k * 88, 4, 0, 7)
          c.fill()
        }
      }
      // Red paper with the sign for good fortune.
      c.save()
      c.translate(w / 2, h * 0.34)
      c.rotate(Math.PI / 4)
      fill('#b8352a', -30, -30, 60, 60)
      c.rotate(-Math.PI / 4)
      letters(left ? '福' : '安', '#2a1210', 42, 0, 1)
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
    })
  })
  const lines = ['灯照千家夜', '船归万里秋', '月明知水静', '风定觉花香', '旧雨来今夜', '孤灯照故人']
  panes.couplet.forEach((box, i) => {
    inside(box, (w, h) => {
      fill('#b23327', 0, 0, w, h)
      for (let k = 0; k < 40; k++)
        fill(
          `rgba(${random() < 0.5 ? '60,10,8' : '255,150,110'},.13)`,
          random() * w,
          random() * h,
          3 + random() * 14,
          2 + random() * 8,
        )
      c.strokeStyle = '#d9a441'
      c.lineWidth = 2
      c.strokeRect(4, 4, w - 8, h - 8)
      upright(lines[i] as string, '#1d0f0d', 44, w / 2, 38, 56)
    })
  })
  const names = ['听潮楼', '回春堂', '半日闲', '留灯处', '无名祠', '归去来', '引魂渡']
  panes.board.forEach((box, i) => {
    inside(box, (w, h) => {
      wood(i % 3 === 1 ? '#5b2a20' : '#20242a', 0, 0, w, h, false)
      c.strokeStyle = '#a98744'
      c.lineWidth = 4
      c.strokeRect(5, 5, w - 10, h - 10)
      ;[...(names[i] as string)].forEach((letter, k) => {
        letters(letter, '#e2b65c', 58, w / 2 + (k - 1) * 76, h / 2 + 2)
      })
    })
  })
  const wares = ['茶', '酒', '药', '米', '香']
  const dyes = ['#2f4a70', '#9c3327', '#d8cbb0', '#2f4a70', '#8a5a2c']
  panes.cloth.forEach((box, i) => {
    inside(box, (w, h) => {
      fill(dyes[i] as string, 0, 0, w, h)
      for (let k = 0; k < 90; k++) fill('rgba(0,0,0,.06)', 0, random() * h, w, 1)
      c.beginPath()
      c.arc(w / 2, h * 0.42, 46, 0, 7)
      c.fillStyle = i === 2 ? '#9c3327' : '#e9dfc6'
      c.fill()
      letters(wares[i] as string, i === 2 ? '#f0e6d0' : '#1d2126', 74, w / 2, h * 0.425)
      fill(i === 2 ? '#9c3327' : '#e9dfc6', 0, h - 18, w, 6)
    })
  })
  panes.shop.forEach((box, i) => {
    inside(box, (w, h) => {
      paper(0, 0, w, h)
      const things = ['#4c2c18', '#6b3f20', '#3a2418']
      for (let shelf = 0; shelf < 3; shelf++) {
        const floor = h * (0.36 + shelf * 0.31)
        let x = 8
        while (x < w - 26) {
          const wide = 14 + random() * 24
          const high = 20 + random() * (shelf === 2 ? 44 : 34)
          c.fillStyle = things[Math.floor(random() * 3)] as string
          if (i === 0) {
            c.beginPath()
            c.ellipse(x + wide / 2, floor - high * 0.42, wide / 2, high * 0.42, 0, 0, 7)
            c.rect(x + wide * 0.3, floor - high, wide * 0.4, high * 0.4)
            c.fill()
          } else if (i === 1) {
            c.fillRect(x, floor - high, wide, high)
            fill('#e9d6ae', x + wide * 0.25, floor - high * 0.75, wide * 0.5, high * 0.35)
          } else {
            c.beginPath()
            c.moveTo(x, floor)
            c.lineTo(x + wide, floor)
            c.lineTo(x + wide * 0.8, floor - high)
            c.lineTo(x + wide * 0.2, floor - high)
            c.fill()
          }
          x += wide + 6 + random() * 10
        }
        fill('#3a2418', 0, floor, w, 7)
      }
      for (const at of [0, 0.335, 0.665, 0.985]) fill('#33211a', at * w, 0, 7, h)
    })
  })
  panes.shutters.forEach((box) => {
    inside(box, (w, h) => {
      for (let i = 0; i < 9; i++) wood(i % 2 ? '#4a3226' : '#412b21', (i * w) / 9, 0, w / 9, h, true)
      fill('#2c1e18', 0, h * 0.3, w, 9)
    })
  })
  panes.scroll.forEach((box, i) => {
    inside(box, (w, h) => {
      fill('#8d7f5f', 0, 0, w, h)
      fill('#e9dec2', 12, 26, w - 24, h - 52)
      c.fillStyle = 'rgba(40,48,50,.5)'
      for (let layer = 0; layer < 4; layer++) {
        c.beginPath()
        c.moveTo(12, h * (0.5 + layer * 0.1))
        for (let x = 12; x <= w - 12; x += 8) {
          c.lineTo(
            x,
            h * (0.5 + layer * 0.1) -
              (30 - layer * 5) * Math.abs(Math.sin(x / (17 + layer * 9) + i * 2 + layer)),
          )
        }
        c.lineTo(w - 12, h - 26)
        c.lineTo(12, h - 26)
        c.fillStyle = `rgba(40,48,50,${0.14 + layer * 0.07})`
        c.fill()
      }
      letters('月', '#2a2522', 26, w - 34, 56)
      fill('#b23327', w - 42, 76, 15, 15)
      fill('#3d2a20', 0, 0, w, 9)
      fill('#3d2a20', 0, h - 9, w, 9)
    })
  })
  panes.grille.forEach((box, i) => {
    inside(box, (w, h) => {
      fill('#171d20', 0, 0, w, h)
      c.strokeStyle = '#8f979a'
      c.lineWidth = 7
      const [nx, ny] = [5, 4]
      for (let a = 0; a <= nx; a++) {
        for (let b = 0; b <= ny; b++) {
          const [x, y] = [(a * w) / nx, (b * h) / ny]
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
      frame('#59636a', w, h, 11)
    })
  })
  panes.charm.forEach((box, i) => {
    inside(box, (w, h) => {
      fill(i % 2 ? '#d9b45c' : '#dcc07a', 0, 0, w, h)
      c.strokeStyle = '#a8281d'
      c.lineWidth = 2.5
      c.beginPath()
      c.moveTo(w / 2, 8)
      for (let k = 0; k < 16; k++) c.lineTo(w * (0.2 + 0.6 * random()), 12 + (k * (h - 26)) / 16)
      c.stroke()
      c.beginPath()
      c.arc(w / 2, 20, 8, 0, 7)
      c.stroke()
      letters(['敕', '镇', '安', '令'][i] as string, '#a8281d', 26, w / 2, h * 0.55)
    })
  })
  panes.lantern.forEach((box, i) => {
    inside(box, (w, h) => {
      const glow = c.createLinearGradient(0, 0, 0, h)
      const [rim, edge, heart] = i ? ['#c23a22', '#f0604a', '#ff9478'] : ['#c98f5c', '#f2d9b0', '#fff8e8']
      glow.addColorStop(0, rim)
      glow.addColorStop(0.22, edge)
      glow.addColorStop(0.58, heart)
      glow.addColorStop(0.85, edge)
      glow.addColorStop(1, rim)
      c.fillStyle = glow
      c.fillRect(0, 0, w, h)
      // Bamboo hoops behind the paper.
      for (let k = 1; k < 9; k++) fill(i ? 'rgba(120,20,10,.35)' : 'rgba(140,80,30,.3)', 0, (k * h) / 9, w, 2)
      letters(i ? '渡' : '灯', i ? '#5e120b' : '#4a2413', 66, w / 2, h * 0.51)
    })
  })
  fill('#fff', 0, 1000, sheet.width, sheet.height - 1000)
  /** A closed line around a place, never the same one. */
  const blot = (x: number, y: number, wide: number, high: number) => {
    const count = 22
    const points = Array.from({ length: count }, (_, i) => {
      const size = 0.55 + 0.6 * random()
      const angle = (i / count) * 2 * Math.PI
      return [x + Math.cos(angle) * wide * size, y + Math.sin(angle) * high * size] as const
    })
    c.beginPath()
    points.forEach(([px, py], i) => {
      const [qx, qy] = points[(i + 1) % count] as readonly [number, number]
      if (i === 0) c.moveTo((px + qx) / 2, (py + qy) / 2)
      const [rx, ry] = points[(i + 2) % count] as readonly [number, number]
      c.quadraticCurveTo(qx, qy, (qx + rx) / 2, (qy + ry) / 2)
    })
    c.closePath()
  }
  /** Plaster has fallen here, and bricks are seen. */
  const bricks = (x: number, y: number, wide: number, high: number) => {
    blot(x, y, wide, high)
    c.save()
    // The plaster's edge is pale, and throws a shadow on the bricks.
    c.strokeStyle = 'rgba(150,155,148,.55)'
    c.lineWidth = 9
    c.stroke()
    c.clip()
    fill('#565b58', x - wide * 1.3, y - high * 1.3, wide * 2.6, high * 2.6)
    const [long, flat] = [38, 13]
    for (let row = 0; row * flat < high * 2.6; row++) {
      for (let k = -1; k * long < wide * 2.6; k++) {
        const tone = 112 + Math.floor(random() * 44)
        const left = x - wide * 1.3 + k * long + (row % 2 ? long / 2 : 0)
        const top = y - high * 1.3 + row * flat
        fill(`rgb(${tone},${tone + 2},${tone - 5})`, left + 1, top + 1, long - 2.5, flat - 2.5)
        fill('rgba(255,255,255,.13)', left + 1, top + 1, long - 2.5, 2)
      }
    }
    c.strokeStyle = 'rgba(20,26,26,.5)'
    c.lineWidth = 7
    c.translate(0, 2)
    c.stroke()
    c.restore()
  }
  const crack = (x: number, y: number, dx: number, dy: number, wide = 2.4) => {
    c.strokeStyle = 'rgba(60,66,62,.6)'
    for (let i = 0; i < 9; i++) {
      const [nx, ny] = [x + dx + (random() - 0.5) * 22, y + dy + (random() - 0.5) * 12]
      c.lineWidth = wide * (1 - i / 10)
      c.beginPath()
      c.moveTo(x, y)
      c.lineTo(nx, ny)
      c.stroke()
      if (i === 3 && wide > 2) crack(nx, ny, -dx * 0.8 + 6, dy * 0.7, 1.5)
      ;[x, y] = [nx, ny]
    }
  }
  /** Rain has run down from the eaves, and damp has risen from the ground. */
  const weather = (w: number, h: number) => {
    c.filter = 'blur(2.5px)'
    for (let i = 0; i < 15; i++) {
      const [x, wide, long] = [24 + random() * (w - 60), 4 + random() * 17, h * (0.16 + 0.5 * random())]
      const run = c.createLinearGradient(0, 0, 0, long)
      run.addColorStop(0, 'rgba(96,108,102,0)')
      run.addColorStop(0.2, `rgba(96,108,102,${0.1 + 0.16 * random()})`)
      run.addColorStop(1, 'rgba(96,108,102,0)')
      c.fillStyle = run
      c.beginPath()
      c.ellipse(x, 0, wide / 2, long, 0, 0, 7)
      c.fill()
    }
    c.filter = 'none'
    for (let i = 0; i < 26; i++) {
      const size = 12 + random() * 26
      const x = size + 8 + random() * (w - 2 * size - 16)
      const y = h - random() * random() * h * 0.34
      const damp = c.createRadialGradient(x, y, 0, x, y, size)
      damp.addColorStop(0, `rgba(92,108,84,${0.12 + 0.14 * random()})`)
      damp.addColorStop(1, 'rgba(92,108,84,0)')
      c.fillStyle = damp
      c.fillRect(x - size, y - size, 2 * size, 2 * size)
    }
  }
  /** A creeper that has climbed from the ground. */
  const creeper = (x: number, y: number, dx: number, long: number) => {
    for (let i = 0; i < long; i++) {
      const [nx, ny] = [x + dx + (random() - 0.5) * 9, y - 7 - random() * 4]
      c.strokeStyle = '#4a463a'
      c.lineWidth = 2.6 - (2 * i) / long
      c.beginPath()
      c.moveTo(x, y)
      c.lineTo(nx, ny)
      c.stroke()
      ;[x, y] = [nx, ny]
      for (let k = 0; k < 5; k++) {
        const [lx, ly] = [x + (random() - 0.5) * 48, y + (random() - 0.5) * 24]
        const size = 4.5 + random() * 5
        const tone = random()
        c.fillStyle = 'rgba(40,52,46,.45)'
        c.beginPath()
        c.ellipse(lx + 2, ly + 4, size, size * 0.8, 0, 0, 7)
        c.fill()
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
  const bamboo = (h: number) => {
    c.filter = 'blur(1.8px)'
    for (const [foot, lean, tall] of [
      [96, 26, 0.92],
      [150, 44, 0.74],
      [196, 12, 0.84],
    ] as const) {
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
          const angle = Math.PI * (0.5 + (random() - 0.5) * 1.25)
          const long = 26 + random() * 24
          const [dx, dy] = [Math.cos(angle) * long, Math.sin(angle) * long]
          c.beginPath()
          c.moveTo(x, y)
          c.quadraticCurveTo(x + dx * 0.5 - dy * 0.13, y + dy * 0.5 + dx * 0.13, x + dx, y + dy)
          c.quadraticCurveTo(x + dx * 0.5 + dy * 0.13, y + dy * 0.5 - dx * 0.13, x, y)
          c.fill()
        }
      }
    }
    c.filter = 'none'
  }
  const notice = (text: string, x: number, y: number, turn: number) => {
    c.save()
    c.translate(x, y)
    c.rotate(turn)
    fill('rgba(60,64,58,.4)', -24, -31, 52, 68)
    fill('#d8c79c', -26, -34, 52, 68)
    fill('rgba(120,90,50,.25)', -26, 20, 52, 14)
    upright(text, '#3a2a22', 29, 0, -15, 30)
    c.restore()
  }
  panes.wall.forEach((box, i) => {
    inside(box, (w, h) => {
      weather(w, h)
      if (i === 0) {
        crack(70, 30, 8, 24)
        crack(262, 340, -7, -17, 1.9)
      } else if (i === 1) {
        crack(112, 250, 9, -20)
        bricks(92, 306, 78, 60)
      } else if (i === 2) {
        crack(226, 262, 5, -19)
        bricks(206, h - 8, 96, 66)
      } else if (i === 3) bamboo(h)
      else if (i === 4) {
        creeper(90, h + 4, 1.6, 32)
        creeper(128, h + 4, 4.2, 24)
        creeper(70, h + 4, -0.6, 16)
      } else {
        notice('寻人', 118, 150, -0.05)
        notice('无渡', 184, 162, 0.04)
      }
    })
  })
  return canvas.toDataURL('image/webp', 0.86)
}
