import { Label } from './Label'

/** A line for typing. It shows its prompt; no screen reads what is typed yet. */
export class TextInput extends Label {
  get prompt(): string {
    return this.text
  }
  set prompt(value: string) {
    this.text = value
  }
}
