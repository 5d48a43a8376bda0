/** For what goes wrong when the game cannot draw a screen of its own. */
export function showFailure(element: HTMLElement, what: string, why: string): void {
  const box = document.createElement('div')
  box.style.cssText =
    'position: absolute; inset: 0; display: grid; place-content: center; justify-items: center; gap: 24px;' +
    'color: #efe6d2; font: 24px sans-serif; text-align: center'
  // The game would take the finger for its own.
  box.addEventListener('pointerdown', (event) => event.stopPropagation())
  const text = document.createElement('div')
  text.textContent = what
  const reason = document.createElement('div')
  reason.textContent = why
  reason.style.cssText = 'font-size: 16px; opacity: 0.7'
  const button = document.createElement('button')
  button.textContent = '再试一次'
  button.style.cssText =
    'padding: 16px 48px; font: inherit; font-weight: bold; color: #12161c; background: #e9c46a; border: 0;' +
    'outline: 2px solid #a0301f; outline-offset: -7px'
  button.onclick = () => location.reload()
  box.append(text, reason, button)
  element.replaceChildren(box)
}
