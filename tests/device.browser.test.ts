/*
 * Checks in a real browser what depends on the device: a turned screen, mouse buttons, sound that
 * waits for a tap, and the back button. Each test opens a page of its own, so replaced browser
 * functions and used-up history don't reach the next one. Code given as a string runs in the page,
 * where engine and view are globals; the value of its last statement comes back, awaited if it is
 * a promise.
 */
import { expect, test } from 'vitest'
import { openDrawing } from './openDrawing'

test('an upright phone shows the stage lying, and taps land where they are seen', async () => {
  const game = await openDrawing({ width: 390, height: 844, scale: 2, touch: true })
  await game.page.evaluate(`{
    const { hidden } = view
    hidden.visible = true
    hidden.on('click', view, () => { hidden.clicks = (hidden.clicks ?? 0) + 1 })
  }`)
  // The red box at 200 to 280, 100 to 180 of the stage, whose left end is the top of the screen.
  const { frame } = await game.page.evaluate<{ frame: { x: number; y: number; scale: number } }>(
    'engine.stage',
  )
  // The stage is turned a quarter clockwise: its x runs down the screen and its y to the left. The
  // middle of the box, 240, 140, therefore lies 140 to the left of the frame's origin and 240
  // below it, times the scale.
  const place = [frame.x - 140 * frame.scale, frame.y + 240 * frame.scale] as const
  expect(await game.colours([place])).toEqual(['#ff0000'])
  await game.page.touchscreen.tap(...place)
  expect(await game.page.evaluate('view.hidden.clicks')).toBe(1)
  await game.close()
})

test('a tap with the left button is one, whatever the right one does meanwhile', async () => {
  const { page, close } = await openDrawing()
  await page.evaluate(`{
    window.heard = []
    view.hidden.visible = true
    for (const type of ['mousedown', 'mouseup', 'click']) view.hidden.on(type, view, () => heard.push(type))
  }`)
  await page.mouse.move(240, 140)
  const left = { button: 'left' } as const
  const right = { button: 'right' } as const
  await page.mouse.down(left)
  await page.mouse.down(right)
  await page.mouse.up(left)
  await page.mouse.up(right)
  // splice empties the list, so the second round, with the buttons pressed in the other order, is
  // judged by itself.
  expect(await page.evaluate('heard.splice(0)')).toEqual(['mousedown', 'mouseup', 'click'])
  await page.mouse.down(right)
  await page.mouse.down(left)
  await page.mouse.up(right)
  await page.mouse.up(left)
  expect(await page.evaluate('heard')).toEqual(['mousedown', 'mouseup', 'click'])
  await close()
})

test('sound begins with the first tap: what plays without end does, single sounds from before do not', async () => {
  // Playwright prefers the route that was added last, so the music file must come after the
  // pattern that matches it too.
  const game = await openDrawing({
    files: { 'res/sound/*': beep(0.1), 'res/sound/music.wav': beep(2.5) },
  })
  await game.page.evaluate(`{
    window.started = []
    const { start } = AudioBufferSourceNode.prototype
    AudioBufferSourceNode.prototype.start = function () {
      started.push(this.loop ? this.loopEnd - this.loopStart : 'single')
      start.call(this)
    }
    // The music is lost on its way once.
    const { fetch } = window
    window.fetch = (url, ...rest) => {
      if (!String(url).includes('music')) return fetch(url, ...rest)
      window.fetch = fetch
      return Promise.reject(new Error('lost'))
    }
    const { sound } = engine.host
    sound.playMusic('sound/old.wav')
    sound.playMusic('sound/music.wav')
    sound.playSound('sound/before.wav')
    sound.playSound('sound/wind.wav', 0).stop()
  }`)
  await game.page.mouse.click(600, 600)
  await game.page.waitForFunction('started.length > 0')
  const isPlaying = game.page.evaluate(`{
    const channel = engine.host.sound.playSound('sound/after.wav')
    new Promise((resolve) => setTimeout(() => resolve(channel.isPlaying), 600))
  }`)
  // The sound lasts 0.1 seconds and the answer is taken after 0.6, so it must have ended by then.
  expect(await isPlaying).toBe(false)
  // The rest of the file is there for browsers that begin it late.
  expect(await game.page.evaluate('started')).toEqual([2, 'single'])
  await game.close()
})

test('after a call sound goes on, without the single sounds that were asked for meanwhile', async () => {
  const game = await openDrawing({ files: { 'res/sound/*': beep(2.5) } })
  const { page } = game
  await page.evaluate(`{
    window.started = 0
    const { start } = AudioBufferSourceNode.prototype
    AudioBufferSourceNode.prototype.start = function () {
      window.device = this.context
      started++
      start.call(this)
    }
    engine.host.sound.playMusic('sound/music.wav')
  }`)
  await page.mouse.click(600, 600)
  await page.waitForFunction('started === 1 && device.currentTime > 0')
  const tapOften = `{
    for (let tap = 0; tap < 60; tap++) engine.host.sound.playSound('sound/tap.wav')
    new Promise((resolve) => setTimeout(resolve, 400))
  }`
  // Suspending the context plays the part of the call. The 60 taps during it must start no source;
  // the one counted is the music.
  await page.evaluate('device.suspend()')
  await page.evaluate(tapOften)
  expect(await page.evaluate('started')).toBe(1)
  await page.mouse.click(600, 600)
  await page.waitForFunction('device.state === "running"')

  // Some phones say that it runs, and it stands still until it is told to stop.
  await page.evaluate(`{
    const stopped = device.currentTime
    Object.defineProperty(device, 'currentTime', { get: () => stopped, configurable: true })
    device.suspend = async () => delete device.currentTime
    engine.host.sound.playSound('sound/tap.wav').stop()
    new Promise((resolve) => setTimeout(resolve, 400))
  }`)
  await page.mouse.click(600, 600)
  // The frozen time is an own property that hides the real one of the prototype. Only the replaced
  // suspend deletes it, so its absence proves that the game told the device to stop.
  await page.waitForFunction('!Object.hasOwn(device, "currentTime")')
  await game.close()
})

test('a step back leaves no match', async () => {
  const { page, close } = await openDrawing({ touch: true })
  for (let swipe = 0; swipe < 3; swipe++) {
    await page.touchscreen.tap(600, 600)
    // popstate comes only for a step within the same document, so a step that left the game would
    // never get its answer.
    await page.evaluate(
      'new Promise((back) => { addEventListener("popstate", back, { once: true }); history.back() })',
    )
  }
  expect(await page.evaluate('view.isOnStage ?? view.stage !== null')).toBe(true)
  await close()
})

/** A WAV file. */
function beep(seconds: number): Buffer {
  const samples = seconds * 8000
  // In 8-bit sound 128 is silence. For 0.1 seconds this makes 800 samples in a file of 844 bytes.
  const file = Buffer.alloc(44 + samples, 128)
  file.write('RIFF')
  // This size counts only what follows it: the whole file less 8 bytes.
  file.writeUInt32LE(36 + samples, 4)
  file.write('WAVEfmt ', 8)
  // 16 bytes of format: PCM, 1 channel, 8000 samples a second of 1 byte each.
  file.writeUInt32LE(16, 16)
  file.writeUInt16LE(1, 20)
  file.writeUInt16LE(1, 22)
  file.writeUInt32LE(8000, 24)
  file.writeUInt32LE(8000, 28)
  file.writeUInt16LE(1, 32)
  file.writeUInt16LE(8, 34)
  file.write('data', 36)
  file.writeUInt32LE(samples, 40)
  return file
}
