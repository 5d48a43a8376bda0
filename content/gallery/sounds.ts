/*
 * Reads two sound tables, gathers their files by path and lists them by folder, with sizes and
 * keys. The path ties everything together: it finds the keys and the size, and it is what WebSound
 * plays and stops. Every file is fetched once before the list appears, since the sizes come from
 * the bytes themselves.
 */
import type { SoundCfg } from '../../src/data/tables/texts'
import { WebSound } from '../../src/engine/web/WebSound'
import type { Room } from './gallery'

/** How the game plays those that never end; all others are heard once. */
const ENDLESS = /bgm_|_loop|breath_|warning|canal_water|night_|lantern_creak/

const bytesOf = async (path: string) => (await fetch(`/res/${path}`)).arrayBuffer()

/** All sounds and pieces of music, folder by folder, with their sizes and the keys that play them. A tap plays or stops. */
export async function showSounds({ things, stage, details }: Room): Promise<() => void> {
  const sound = new WebSound(bytesOf)
  const keys = new Map<string, string[]>()
  for (const table of ['sound', 'soundGeneral']) {
    const rows: Record<string, SoundCfg> = await (await fetch(`/res/cfg/${table}.json`)).json()
    for (const [key, { value, soundPath }] of Object.entries(rows)) {
      // A value may be one file or a list; wrapping and flattening makes both a list. A file used
      // by several rows collects all their keys.
      for (const file of [value].flat()) {
        if (file) keys.set(`${soundPath}/${file}`, [...(keys.get(`${soundPath}/${file}`) ?? []), key])
      }
    }
  }
  const paths = [...keys.keys()].sort()
  const sizes = new Map<string, number>()
  await Promise.all(paths.map(async (path) => sizes.set(path, (await bytesOf(path)).byteLength)))
  const kilobytes = (list: string[]) =>
    `${Math.round(list.reduce((sum, path) => sum + (sizes.get(path) ?? 0), 0) / 1024)} KB`

  const entry = (list: HTMLElement, name: string, note: string, act: (button: HTMLElement) => void) => {
    const button = document.createElement('button')
    const small = document.createElement('small')
    small.textContent = note
    button.append(name, small)
    button.onclick = () => act(button)
    list.append(button)
    return button
  }
  // Stopping first makes a second tap restart a short sound instead of laying it over itself. An
  // endless one starts only if its button was off, so its second tap just stops it; short ones
  // never light their button.
  const play = (path: string, button: HTMLElement) => {
    sound.unlock()
    const isOn = button.classList.contains('on')
    sound.stopSound(path)
    if (!ENDLESS.test(path)) sound.playSound(path)
    else if (!isOn) sound.playSound(path, 0)
    button.classList.toggle('on', ENDLESS.test(path) && !isOn)
  }

  for (const folder of new Set(paths.map((path) => path.slice(0, path.indexOf('/'))))) {
    const files = paths.filter((path) => path.startsWith(`${folder}/`))
    entry(things, folder, kilobytes(files), (chosen) => {
      for (const other of things.children) other.classList.toggle('on', other === chosen)
      // The buttons about to go are the only ones that could stop a running loop.
      sound.stopAllSounds()
      stage.replaceChildren()
      stage.style.columns = '340px'
      for (const path of files) {
        // Cuts the folder, the slash and an ending of four characters: 'ui/click.mp3' becomes
        // 'click'.
        const name = path.slice(folder.length + 1, -4)
        entry(stage, name, `${keys.get(path)?.join(' ')} · ${kilobytes([path])}`, (button) =>
          play(path, button),
        )
      }
    })
  }
  details.textContent = `${paths.length} sounds, ${kilobytes(paths)}`
  things.querySelector('button')?.click()
  return () => {
    sound.stopAllSounds()
    stage.style.columns = ''
  }
}
