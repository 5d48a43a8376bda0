import { showModels } from './models'
import { showMoments } from './moments'
import { showPictures } from './pictures'
import { drawSheet } from './sheet'
import { showSounds } from './sounds'
import { drawStreet } from './street'

/** A part of the gallery fills the list, the stage and the details, and answers how to leave again. */
export interface Room {
  things: HTMLElement
  stage: HTMLElement
  details: HTMLElement
}

/** Whatever else is made is a further entry here. */
const ROOMS: Record<string, (room: Room) => Promise<() => void>> = {
  Models: showModels,
  Pictures: showPictures,
  Moments: showMoments,
  Sounds: showSounds,
}

const part = (id: string) => document.getElementById(id) as HTMLElement
const room: Room = { things: part('things'), stage: part('stage'), details: part('details') }
let leave = () => {}

async function enter(name: string): Promise<void> {
  leave()
  for (const element of Object.values(room)) element.replaceChildren()
  for (const button of part('rooms').children) button.classList.toggle('on', button.textContent === name)
  leave = (await ROOMS[name]?.(room)) ?? (() => {})
}

const asked = new URLSearchParams(location.hash.slice(1))
const sheet = asked.get('sheet')
const street = asked.get('street')
if (sheet || street) {
  // Pictures for those who look from a script.
  document.body.className = 'bare'
  if (sheet) await drawSheet(room.stage, JSON.parse(sheet))
  if (street) await drawStreet(room.stage, JSON.parse(street))
  document.title = 'done'
} else {
  for (const name of Object.keys(ROOMS)) {
    const button = document.createElement('button')
    button.textContent = name
    button.onclick = () => enter(name)
    part('rooms').append(button)
  }
  await enter('Models')
}
