/** For what goes wrong before the game can draw a screen of its own. */
export function showFailure(element: HTMLElement, error: unknown): void {
  const box = document.createElement('div')
  box.style.cssText =
    'position: absolute; inset: 0; display: grid; place-content: center; justify-items: center; gap: 24px;' +
    'color: #efe6d2; font: 18px sans-serif; text-align: center'
  const text = document.createElement('p')
  text.textContent = `游戏没能启动：${error instanceof Error ? error.message : error}`
  const button = document.createElement('button')
  button.textContent = '再试一次'
  button.style.cssText = 'padding: 12px 32px; font: inherit; color: #12161c; background: #e9c46a; border: 0'
  button.onclick = () => location.reload()
  box.append(text, button)
  element.replaceChildren(box)
}
