import { panel } from './debugPanel'

/** Lists the switches among the members of `settings`, to be turned while the game runs. */
export function showSwitches(settings: Record<string, unknown>): void {
  const box = panel('right: 8px')
  for (const [name, value] of Object.entries(settings)) {
    if (typeof value !== 'boolean') continue
    const line = document.createElement('label')
    line.style.display = 'block'
    const check = Object.assign(document.createElement('input'), { type: 'checkbox', checked: value })
    check.onchange = () => {
      settings[name] = check.checked
    }
    line.append(check, ` ${name}`)
    box.append(line)
  }
}
