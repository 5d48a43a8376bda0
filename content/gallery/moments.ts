import type { Room } from './gallery'
import { states } from './states/states'

const WINDOWS = ['844x390', '1334x750', '1024x768', '1680x700']

/** What a player may see, in a window of his, with the town behind it. */
export async function showMoments({ things, stage, details }: Room): Promise<() => void> {
  const frame = document.createElement('iframe')
  frame.src = './town.html'
  frame.style.border = '0'
  stage.append(frame)

  const choose = (list: HTMLElement, name: string, act: () => void) => {
    const button = document.createElement('button')
    button.textContent = name
    button.onclick = () => {
      for (const other of list.children) other.classList.toggle('on', other === button)
      act()
    }
    list.append(button)
  }
  for (const { name } of states) {
    choose(things, name, () => {
      const page = frame.contentWindow as (Window & { show?: (name: string) => void }) | null
      page?.show?.(name)
    })
  }
  for (const size of WINDOWS) {
    choose(details, size, () => {
      const [width = '', height = ''] = size.split('x')
      frame.width = width
      frame.height = height
    })
  }
  details.querySelector('button')?.click()
  return () => {}
}
