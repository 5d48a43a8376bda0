import type { Label } from '../../engine/display/Label'
import { engine } from '../../engine/engine'

/** Writes a text in this size, or smaller where it would be wider than its label. */
export function writeWithin(label: Label, text: string, fontSize: number): void {
  const width = engine.fonts.width(text, label.font, fontSize)
  label.fontSize = Math.floor(fontSize * Math.min(1, label.width / Math.max(1, width)))
  label.text = text
}
