/*
 * Shows the town's page in an iframe: one list picks the state that it is asked for, the other the
 * size of its window.
 */
import { addChoice } from './addChoice'
import type { Room } from './gallery'
import { states } from './states/states'

const WINDOWS = ['844x390', '1334x750', '1024x768', '1680x700']

/** What a player may see, in a window of his, with the town behind it. */
export async function showMoments({ things, stage, details }: Room): Promise<() => void> {
  const frame = document.createElement('iframe')
  frame.src = './town.html'
  frame.style.border = '0'
  stage.append(frame)

  for (const { name } of states) {
    addChoice(things, name, () => {
      // Until the page has defined show, a tap does nothing.
      const page = frame.contentWindow as (Window & { show?: (name: string) => void }) | null
      page?.show?.(name)
    })
  }
  for (const size of WINDOWS) {
    addChoice(details, size, () => {
      // '844x390' gives a width of 844 and a height of 390.
      const [width = '', height = ''] = size.split('x')
      frame.width = width
      frame.height = height
    })
  }
  details.querySelector('button')?.click()
  return () => {}
}
