/*
 * Lays out a hidden box of labelled image buttons and lets its owner bind an action to three of
 * them. Each setter goes through bind, which wraps the action and adds the guard time.
 */
import { Utils } from '../../../core/Utils'
import { layout } from '../../../engine/layout/layout'

/**
 * The const type parameter keeps the name as a literal, which lets layout type a field such as
 * this.change.
 */
const button = <const Name extends string>(name: Name, text: string, x: number, y: number, visible = true) =>
  ({
    type: 'Image',
    props: { var: name, skin: 'gameiii/ty_button_2.png', width: 139, height: 60, x, y, visible },
    child: [{ type: 'Label', props: { text, fontSize: 24, color: '#4a1710', centerX: 0, centerY: 0 } }],
  }) as const

const TAP_GUARD_MS = 500

type Act = () => void

/** For those who make the game. */
export class DebugCheatBox extends layout({
  type: 'View',
  props: { width: 422, height: 126, visible: false },
  child: [
    button('change', '换视角', 238, 0),
    button('opens', '得灵珠', 0, 60),
    button('toDiao', '去莲台', 139, 60),
    button('addSpeed', '加速', 278, 60, false),
  ],
}) {
  setChangeClick(act: Act): void {
    this.bind(this.change, act)
  }

  settobaoshiClick(act: Act): void {
    this.bind(this.opens, act)
  }

  settoDiaoClick(act: Act): void {
    this.bind(this.toDiao, act)
  }

  /**
   * The wrapper calls act without arguments, whatever the click passes along.
   */
  private bind(button: typeof this.change, act: Act): void {
    Utils.addClick(button, () => act(), this, false, TAP_GUARD_MS)
  }
}
