/** A box over the game, for those who make it. */
export function panel(place: string): HTMLElement {
  const box = document.createElement('div')
  box.style.cssText =
    `position: fixed; z-index: 1; top: 8px; ${place}; padding: 6px 10px; max-height: 90%; overflow: auto;` +
    'font: 12px/1.5 monospace; white-space: pre; color: #efe6d2; background: #12161cc0'
  document.body.append(box)
  return box
}
