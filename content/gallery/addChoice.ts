/** Adds a button to a list, of which the one that was tapped last is marked. */
export function addChoice(list: HTMLElement, name: string, act: () => void): void {
  const button = document.createElement('button')
  button.textContent = name
  button.onclick = () => {
    for (const other of list.children) other.classList.toggle('on', other === button)
    act()
  }
  list.append(button)
}
