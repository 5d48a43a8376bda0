/*
 * Ties two sliders to the volumes of music and sounds, and two buttons to the host's sharpness. A
 * slider reports its width, volumeOf turns that into a volume, and SoundMgr receives it. The
 * widths go to GlobalSetting when sure_button is tapped and are read back at the next opening.
 */
import { GlobalSetting } from '../../../core/GlobalSetting'
import { SoundMgr } from '../../../core/SoundMgr'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { engine } from '../../../engine/engine'
import { setViewLayout } from '../../layouts/setViewLayout'
import { Slider } from './Slider'

/** Width of a slider at full volume, and the share below which nothing is heard. */
const FULL = 321
const SILENT = 0.1

/** Volumes and sharpness. All of it lasts until the game ends. */
export class SetView extends screen(setViewLayout) {
  override onAwake(): void {
    const { music_barbg, music_bar, music_button, sound_barbg, sound_bar, sound_button } = this
    const sounds = SoundMgr.instance
    const music = new Slider(music_barbg, music_bar, music_button, (width) =>
      sounds.setMusicVolume(volumeOf(width)),
    )
    const sound = new Slider(sound_barbg, sound_bar, sound_button, (width) =>
      sounds.setSoundVolume(volumeOf(width)),
    )
    this.regClick(this.sure_button, () => {
      GlobalSetting.lastmusicwidth = music.width
      GlobalSetting.lastsoundwidth = sound.width
      UIMgr.closeUI(ViewTable.SetView)
    })
    this.regClick(this.low_btn, () => this.setCoarse(true))
    this.regClick(this.height_btn, () => this.setCoarse(false))
    music.width = GlobalSetting.lastmusicwidth
    sound.width = GlobalSetting.lastsoundwidth
    this.setCoarse(engine.host.isCoarse)
  }

  private setCoarse(isCoarse: boolean): void {
    // Also called on opening with the value already set; the host is then left alone and only the
    // marks are updated.
    if (engine.host.isCoarse !== isCoarse) engine.host.isCoarse = isCoarse
    this.low_true.visible = this.height_false.visible = isCoarse
    this.low_false.visible = this.height_true.visible = !isCoarse
  }
}

/**
 * Half the width, 160.5, gives 0.5. Up to 32.1 the share is at most 0.1 and the result 0, and
 * widths beyond 321 stay at 1.
 */
function volumeOf(width: number): number {
  const share = width / FULL
  return share <= SILENT ? 0 : Math.min(1, share)
}
