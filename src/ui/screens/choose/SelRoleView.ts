/*
 * Lets the player pick a human role and a skin for it, stands the picked skin up as a model, and
 * starts the match with it. What is picked lives in curSkinCfg: a tap on a role sends it round as
 * an event, a tap on clothes hands it straight to the same handler, and showSkin then redraws
 * cells, role info, trial and model from it. The first showSkin needs the role cells, the trial
 * and the podium, so onAwake builds those before it. Both ways out freeze the podium and then
 * change the screen.
 */
import { Vector3 } from 'three'
import { EventMgr } from '../../../core/EventMgr'
import { GlobalSetting } from '../../../core/GlobalSetting'
import { RoleClip } from '../../../core/names/ClipNames'
import { EventName } from '../../../core/names/EventName'
import { GameIconDir } from '../../../core/names/ResDir'
import { playTap } from '../../../core/playTap'
import { SoundMgr } from '../../../core/SoundMgr'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { ViewTable } from '../../../core/screen/ViewTable'
import { Utils } from '../../../core/Utils'
import { platform } from '../../../data/channel/platform'
import { TrackEvent } from '../../../data/channel/TrackEvent'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import type { SkinRoleCfg } from '../../../data/tables/roles'
import type { DisplayNode } from '../../../engine/display/DisplayNode'
import type { Image } from '../../../engine/display/Image'
import type { Label } from '../../../engine/display/Label'
import { engine } from '../../../engine/engine'
import { Animator } from '../../../engine/scene/Animator'
import { GameMgr } from '../../../match/GameMgr'
import { changeScreen } from '../../changeScreen'
import { SelectHeadIconItem } from '../../item/headCells'
import { selRoleViewLayout } from '../../layouts/selRoleViewLayout'
import { ModelStage } from './ModelStage'
import { SkinTrial } from './SkinTrial'

/** Where the first cell of the list lies, and the room between two. */
const CELL = { x: 5, y: 110, gap: 5 }
/** The lists keep clear of a notch. */
const NOTCH_X = 150

const LIT_STAR = 'gameiii/cast_stars_1.png'
const UNLIT_STAR = 'gameiii/cast_stars_2.png'

/** He stands between two lanterns. */
const STAGE = {
  camera: { place: new Vector3(-0.2, 1.3, 3.3), pitch: 1, yaw: -3.5 },
  places: [new Vector3(0, 0.3, 0)],
  light: new Vector3(1.25, 0.95, 0.68),
  lightSide: new Vector3(0.1, 0.35, 0.75),
}

/**
 * The list hands out plain nodes, so these named children are asserted when a cell is rendered.
 */
type SkinCell = DisplayNode & { skinIcon: Image; skinLabel: Label; img_select: Image }

/** The choice of a human role and of its clothes, before a match as a human. */
export class SelRoleView extends screen(selRoleViewLayout) {
  static readonly shows = [
    'script/item/SelectHeadIconItem',
    ViewTable.UseItemTipView.class,
    LIT_STAR,
    'headIconiii/rc_1001.png',
  ]

  /**
   * Set from onAwake on. SkinTrial reads its id through the view on each refresh, so the try
   * button follows whatever is put here.
   */
  curSkinCfg!: Readonly<SkinRoleCfg>
  /**
   * Position in _items of the role whose clothes are listed. It starts at -1 so that the first
   * showSkin counts as a change of role and scrolls to the worn clothes.
   */
  private skinSelectIndex = -1
  private readonly _items: SelectHeadIconItem[] = []
  private trial!: SkinTrial
  private podium!: ModelStage

  override onAwake(): void {
    this.regClick(this.close_btn, this.onQuit)
    this.regClick(this.start_btn, this.onStartGame)
    this.regEvent(EventName.ROLE_SKIN_PANEL_ON_SELECT, this.onSelSkin)
    this.curSkinCfg = chosenSkin()
    // Nobody hands out what could be carried into a match.
    PlayerData.instance.resetSuitProps()
    PlayerData.instance.resetMagicinstrument()

    this.fitNarrowStage(this.contentView, this.bg, this.touchBox)
    engine.stage.on('resize', this, this.placeLists)
    this.placeLists()
    this.initRolePanel()
    // The callback reads this.trial, which is only set once the constructor has returned; it runs
    // from the trial's refresh, first called by showSkin below.
    this.trial = new SkinTrial(this, () => this.refreshItemLocks())
    this.podium = new ModelStage(this, {
      ...STAGE,
      files: (skin) => [{ url: CfgMgr.instance.getSkinModelUrl(skin), type: 'prefab' }],
      make: (skin) => [standing(skin)],
      // The name is written along with the model and not on the tap, so it does not run ahead of a
      // model that is still loading.
      shown: (skin) => {
        this.skinName_txt.text = this.profesor_txt.text = CfgMgr.instance.getSkinRoleCfgById(skin).name
      },
    })
    this.showSkin()
    if (!PlayerData.instance.isplayHideFirst) TrackEvent.onceTrackEvent('xs7')
    if (platform.isFennet && GlobalSetting.getSwitch('skinTrialSwitch')) this.offerTrial()
  }

  private placeLists(): void {
    this.letfBox.x = Utils.isBangPhone() ? NOTCH_X : 0
  }

  // ---- Roles

  private initRolePanel(): void {
    for (const cfg of Object.values(CfgMgr.instance.getRoleCfg())) {
      const cell = new SelectHeadIconItem()
      // push returns the new length, so the third cell gets 3 - 1 = 2. The same number places the
      // cell and comes back as the argument of its click.
      const index = this._items.push(cell) - 1
      cell.index = index
      cell.dataSource = { cfg, icon: CfgMgr.instance.getRoleChoiceIconUrl(cfg.id) }
      cell.x = CELL.x
      // With cells 100 high, the third would lie at 110 + 2 * (100 + 5) = 320.
      cell.y = CELL.y + index * (cell.height + CELL.gap)
      cell.on('click', this, this.onRoleItemClick, [index])
      this.headIconPanel.addChild(cell)
    }
  }

  private refreshItemLocks(): void {
    // Read once for all cells, since the getter goes through the player's trial times on each
    // access.
    const { openSkins } = this.trial
    for (const cell of this._items) cell.refreshLock(openSkins)
  }

  private onRoleItemClick(index: number): void {
    const [skin] = (this._items[index] as SelectHeadIconItem).dataSource.cfg.skinID
    SoundMgr.instance.playSoundByName('seChooseRole')
    // Without this, a tap on the role already shown would throw away the clothes picked for it and
    // go back to its first skin.
    if (this.skinSelectIndex === index) return
    const cfg = CfgMgr.instance.getSkinRoleCfgById(skin as number)
    // Reaches onSelSkin through the registration in onAwake.
    EventMgr.instance.event(EventName.ROLE_SKIN_PANEL_ON_SELECT, { cfg })
  }

  // ---- Skins

  onSelSkin({ cfg }: { cfg: Readonly<SkinRoleCfg> }): void {
    if (this.curSkinCfg.id === cfg.id) return
    this.curSkinCfg = cfg
    this.showSkin()
  }

  private showSkin(): void {
    const index = this._items.findIndex(({ dataSource }) => dataSource.cfg.id === this.curSkinCfg.roleID)
    // Must be compared before the field is overwritten in the next step.
    const isOther = index !== this.skinSelectIndex
    this.skinSelectIndex = index
    for (const cell of this._items) cell.switch_select(index)
    this.refreshRoleInfo()
    // Comes after refreshRoleInfo, which fills the list with the clothes to search. Picking other
    // clothes of the same role leaves the list where the player scrolled it.
    if (isOther) this.revealSkin()
    // Runs refreshItemLocks too, by way of the trial's callback.
    this.trial.refresh()
    this.podium.show(this.curSkinCfg.id)
  }

  private refreshRoleInfo(): void {
    const role = CfgMgr.instance.getRoleCfgById(this.curSkinCfg.roleID)
    this.lab_profession.text = role.profession
    this.img_orient1.skin = GameIconDir + role.orientIcon_1
    this.img_orient2.skin = GameIconDir + role.orientIcon_2
    this.protext_1.text = role.orientWords_1
    this.protext_2.text = role.orientWords_2

    const lit = litStars(PlayerData.instance.getRoleProficiency(role.id))
    for (const [i, star] of this.starts.children.entries()) {
      ;(star as Image).skin = i < lit ? LIT_STAR : UNLIT_STAR
    }

    this.fashionList.renderCell = (cell) => this.onFashionList(cell as SkinCell)
    this.fashionList.array = role.skinID.map((skin) => CfgMgr.instance.getSkinRoleCfgById(skin))
  }

  /** The clothes of a role may be more than there is room for. */
  private revealSkin(): void {
    const { cells, scrollBar } = this.fashionList
    // Found by reference: a copy of the cfg in curSkinCfg would match no cell, and the list would
    // go to its start.
    const worn = cells.find(({ dataSource }) => dataSource === this.curSkinCfg)
    // A scroll still under way could otherwise move the list on from the value set next.
    scrollBar.stop()
    // A cell's y is where its pivot lies, so y 240 with a pivot at 40 gives a top edge of 200.
    scrollBar.value = worn ? worn.y - worn.pivotPointY : 0
  }

  /**
   * Fills one cell of the clothes list. A name such as '阿九·檐上雨' is labelled '檐上雨', and one without
   * the dot is shown whole.
   */
  private onFashionList(cell: SkinCell): void {
    const cfg = cell.dataSource as SkinRoleCfg
    cell.skinIcon.skin = CfgMgr.instance.getCountIconUrl(cfg.id)
    // Behind the role's name stands that of the clothes.
    cell.skinLabel.text = cfg.name.split('·').at(-1) as string
    cell.img_select.visible = cfg.id === this.curSkinCfg.id
    cell.scaleX = cell.scaleY = 1
    // Passes the same shape that the event carries, so one handler serves both.
    this.regClick(cell, this.onSelSkin, false, undefined, [{ cfg }])
  }

  /** A role that the player does not have may be tried. */
  private offerTrial(): void {
    const locked = this._items.filter(
      ({ dataSource }) => !PlayerData.instance.hasRoleSkin(dataSource.cfg.skinID[0] as number),
    )
    const role = Utils.randomInArray(locked, undefined, engine.freeChance)
    if (role) this.trial.ask(role.dataSource.cfg.skinID[0] as number)
  }

  // ---- Ways out

  private onStartGame(): void {
    const { id } = this.curSkinCfg
    // Stands before the sound and stopBGM, so a refused tap leaves the music playing.
    if (!PlayerData.instance.hasRoleSkin(id) && !SkinTrial.isRunning(id)) {
      UIMgr.showTips('当前皮肤未解锁')
      return
    }
    playTap('seStart')
    SoundMgr.instance.stopBGM()
    GameMgr.instance.updateRoleData(this.curSkinCfg)
    // Needs updateRoleData first, because it compares the others with the player's roleData.
    changeRoleMsg()
    if (!PlayerData.instance.isplayHideFirst) TrackEvent.onceTrackEvent('xs8')
    // The data is undefined unless a trial of this very skin was granted since this screen opened.
    this.leave(ViewTable.MatchView, this.trial.dataFor(id))
  }

  private onQuit(): void {
    playTap('seBack')
    this.leave(ViewTable.PatternSelectView)
  }

  private leave(to: (typeof ViewTable)['MatchView'], data?: unknown): void {
    this.podium.freeze()
    changeScreen(this, to, { data, cover: [300, 100], uncover: [200, 300] })
  }
}

/** The player's own clothes, or the first ones that there are. */
function chosenSkin(): Readonly<SkinRoleCfg> {
  const { instance: cfgMgr } = CfgMgr
  const [first] = Object.values(cfgMgr.getSkinRoleCfg())
  return cfgMgr.getSkinRoleCfgById(PlayerData.instance.curSkin) ?? (first as SkinRoleCfg)
}

function standing(skin: number) {
  const model = GameMgr.instance.mapMgr.createRoleBySkinId(skin)
  // A model without an animator is returned all the same, only without the clip.
  Animator.of(model)?.play(CfgMgr.instance.getActionCfgById(RoleClip.idlestand_1).name)
  return model
}

/** One for each rank whose range holds the points: at the seam of two ranks both count. */
function litStars(points: number): number {
  // With ranges of 0 to 100 and 100 to 300, say, 50 points give 1 and 100 points give 2. Points
  // outside all ranges give 0.
  const ranks = Object.values(CfgMgr.instance.getMastery())
  return ranks.filter(({ scoreSection: [low, high] }) => low <= points && points <= high).length
}

/** A bot that has the player's role takes another one that nobody plays. */
function changeRoleMsg(): void {
  const { playerDatas, roleData } = GameMgr.instance
  // Compares roles and not skins, so other clothes of the same role count as a double. The
  // player's own entry is left out by reference, and only the first match is changed.
  const double = playerDatas.find((data) => data !== roleData && data.cfg.id === roleData?.cfg.id)
  if (!double) return
  // Takes in all skins of each role in the match, not just the worn ones, so the new skin cannot
  // bring in a role that is already played.
  const taken = playerDatas.flatMap(({ cfg }) => cfg.skinID)
  const { aiManagementID } = CfgMgr.instance.getLevelCfgByScore(0)
  const { skinRoleID } = CfgMgr.instance.getAiManagementCfgById(aiManagementID)
  const skin = Utils.randomInArray(skinRoleID.filter((id) => !taken.includes(id)))
  // When the whole list is taken there is nothing to draw from, and the bot keeps its role.
  if (skin !== undefined) double.wear(skin)
}
