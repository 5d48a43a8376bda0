import { SoundMgr } from './SoundMgr'
import { Utils } from './Utils'

/** The sound of a tap in place of the common click. */
export function playTap(sound: string): void {
  Utils.banClickSound = true
  SoundMgr.instance.playSoundByName(sound)
}
