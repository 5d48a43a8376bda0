/*
 * Lets the player scroll through a list of ghosts, see the middle one as a model and start a hunt
 * as that ghost. The scroll position alone decides the choice: taps and releases only move the
 * bar, each change of the bar looks for the nearest cell, and a new nearest cell sends an event
 * that renews the trial and the model. Starting goes through a dialog unless a trial of the ghost
 * is running, then prepares the match's ghost records and changes the screen.
 */
import { type Object3D, Vector3 } from 'three'
import { EventMgr } from '../../../core/EventMgr'
import { GhostKingClip } from '../../../core/names/ClipNames'
import { EventName } from '../../../core/names/EventName'
import { PortraitDir } from '../../../core/names/ResDir'
import { playTap } from '../../../core/playTap'
import { SoundMgr } from '../../../core/SoundMgr'
import { screen } from '../../../core/screen/UIBaseView'
import { UIMgr } from '../../../core/screen/UIMgr'
import { type ViewEntry, ViewTable } from '../../../core/screen/ViewTable'
import { Utils } from '../../../core/Utils'
import { PlayerData } from '../../../data/player/PlayerData'
import { CfgMgr } from '../../../data/tables/CfgMgr'
import type { SkinMonsterCfg } from '../../../data/tables/roles'
import { Box } from '../../../engine/display/Box'
import { engine } from '../../../engine/engine'
import type { LoadItem } from '../../../engine/Loader'
import { Animator } from '../../../engine/scene/Animator'
import { GameMgr } from '../../../match/GameMgr'
import { smallGhostRecords } from '../../../match/setup/records'
import { changeScreen } from '../../changeScreen'
import { MonsterHeadIconItem } from '../../item/headCells'
import { selMonsterViewLayout } from '../../layouts/selMonsterViewLayout'
import { showHint } from '../../showHint'
import { ModelStage } from './ModelStage'
import { SkinTrial, trialLength } from './SkinTrial'
import { PASS_ID } from './UseItemTipView'

/** Ghosts that can be chosen bear ids that begin so; later forms and small ghosts do not. */
const CHOOSABLE = '20'

/** Distance between two cells, and how they grow toward the middle of the list. */
const STEP = 190
/**
 * A cell in the middle has the size 0.8 + 0.3 = 1.1, one that is 95 away 0.95, and from 190 on it
 * stays at 0.8.
 */
const SIZE = { far: 0.8, grows: 0.3 }
/** Within it, a cell lies above all others. */
const NEAR = 103
const CHOSEN_MS = 100
const SNAP_MS = 50
const NOTCH_X = 90

/** The lanterns are out. Only the moon shows her, and the one that she calls. */
const STAGE = {
  camera: { place: new Vector3(0, 1.5, 4), pitch: -5, yaw: -5 },
  places: [new Vector3(0, 0, 0), new Vector3(1.5, 0, -0.5)],
  light: new Vector3(0.95, 1.2, 1.35),
  lightSide: new Vector3(-0.45, 0.5, 0.45),
}

/** The choice of the ghost that the player will grow into, before a hunt. */
export class SelMonsterView extends screen(selMonsterViewLayout) {
  /**
   * The cells and the dialog are made by code, so the layout does not name them; `picturesOf`
   * finds their pictures through these keys.
   */
  static readonly shows = [
    'script/item/MonsterHeadIconItem',
    ViewTable.UseItemTipView.class,
    'headIconiii/rc_2002.png',
  ]

  /**
   * `declare` gives the field a type only. A plain field could reset to undefined what the base
   * class has already set.
   */
  declare dataSource: { checkSkinId?: number } | undefined

  curSkinCfg!: Readonly<SkinMonsterCfg>
  /**
   * An index into `_items`; -1 until the first selection, which makes no sound and sends no event.
   */
  private skinSelectIndex = -1
  private readonly _items: MonsterHeadIconItem[] = []
  private trial!: SkinTrial
  private podium!: ModelStage

  override onAwake(): void {
    this.regClick(this.close_btn, this.onQuit)
    this.regClick(this.start_btn, this.onStartGame)
    this.regEvent(EventName.ROLE_SKIN_PANEL_ON_SELECT, this.onSelSkin)
    PlayerData.instance.curTryMonsterSkin = -1
    this.curSkinCfg = chosenSkin()

    this.fitNarrowStage(this.contentView, this.bg, this.touchBox)
    engine.stage.on('resize', this, this.placeList)
    this.placeList()
    this.trial = new SkinTrial(this, () => this.refreshItemLocks())
    this.podium = new ModelStage(this, {
      ...STAGE,
      files,
      // The order is that of `STAGE.places`: the ghost herself comes first, as the finger turns
      // the first stand. Without a summoned one the second stand stays empty.
      make: (skin) => [standing(skin), ...summoned(skin)],
      // Runs when the models enter the stage, so the name changes together with the model and not
      // already during the scroll.
      shown: () => {
        this.skinName_txt.text = this.curSkinCfg.name
        this.profesor_txt.text = this.curSkinCfg.profession
      },
    })
    // Comes after `trial` and `podium` are set, because moving the list can lead to `onSelSkin`,
    // which uses both. The refresh of the trial comes later still, since locks can only be shown
    // on cells that exist.
    this.createItems()
    this.trial.refresh()
    this.podium.show(this.curSkinCfg.id)

    showHint(this.Tips1, this.cAni1, PlayerData.instance.MonsterHints.StartMonster)
    this.lab_passNum.text = `X${PlayerData.instance.getPropNum(PASS_ID)}`
  }

  private placeList(): void {
    this.letfBox.x = Utils.isBangPhone() ? NOTCH_X : 0
  }

  // ---- The list, of which one ghost always stands in the middle

  private createItems(): void {
    const { headIconPanel: panel } = this
    const half = panel.height / 2
    for (const cfg of choosable()) {
      const cell = new MonsterHeadIconItem()
      cell.dataSource = { cfg, icon: PortraitDir + cfg.choiceIcon }
      cell.x = panel.width / 2
      // Half a panel of space at the top makes the scroll value of a cell `STEP` times its index:
      // cell 2 is in the middle at 380.
      cell.y = half + STEP * this._items.length
      cell.on('click', this, () => this.moveToNear(cell))
      this._items.push(panel.addChild(cell))
    }
    // The last one can be scrolled to the middle, too.
    const rest = panel.addChild(new Box())
    rest.y = this._items.at(-1)?.y ?? 0
    rest.height = half

    panel.on('mousedown', this, this.onMouseDownPanel)
    panel.on('mouseup', this, this.onMouseUpPanel)
    // A finger that leaves the panel ends the drag as well. Otherwise the list could rest between
    // two cells, with `btn_try` still off.
    panel.on('mouseout', this, this.onMouseUpPanel)
    panel.scrollBar.on('change', this, this.onPanelScroll)
    // The bar has not moved yet, so the first sizes and the first selection are made by hand.
    this.onPanelScroll()
    const wanted = this.dataSource?.checkSkinId ?? this.curSkinCfg.id
    // A ghost can have several skins, and any of them finds her cell.
    const cell = this._items.find(({ dataSource }) => dataSource.cfg.skinID.includes(wanted))
    if (cell) this.moveToNear(cell)
  }

  private onPanelScroll(): void {
    const { height, scrollBar } = this.headIconPanel
    const middle = scrollBar.value + height / 2
    const count = this._items.length
    for (const [i, cell] of this._items.entries()) {
      const away = Math.abs(middle - cell.y)
      cell.visible = away <= height / 2
      cell.alpha = Math.max(0, 1 - away / (height / 2))
      cell.scaleX = cell.scaleY = SIZE.far + Math.max(0, 1 - away / STEP) * SIZE.grows
      // Of 6 cells, with the middle 60 below cell 2, that cell gets 7 and cell 3, which is 130
      // away, gets 6 - 3 = 3. Cells a whole step away or more keep the order they had.
      if (away < STEP) cell.zOrder = away < NEAR ? count + 1 : middle > cell.y ? i : count - i
    }
    this.selectRoleItem(this._items.indexOf(this.nearest()))
  }

  private nearest(): MonsterHeadIconItem {
    const { height, scrollBar } = this.headIconPanel
    const middle = scrollBar.value + height / 2
    // Without a starting value `reduce` throws on an empty list, so there must be at least one
    // choosable ghost. Of two cells equally far away the earlier one wins.
    return this._items.reduce((near, cell) =>
      Math.abs(middle - cell.y) < Math.abs(middle - near.y) ? cell : near,
    )
  }

  private selectRoleItem(index: number): void {
    const before = this.skinSelectIndex
    // The bar changes many times while the same cell stays nearest; only a change of cell goes
    // further.
    if (before === index) return
    this.skinSelectIndex = index
    for (const [i, cell] of this._items.entries()) cell.choose(i === index)
    // The list opens on the ghost that was chosen last.
    if (before === -1) return
    SoundMgr.instance.playSoundByName(index > before ? 'seTickDown' : 'seTickUp')
    const [skin] = (this._items[index] as MonsterHeadIconItem).dataSource.cfg.skinID
    const cfg = CfgMgr.instance.getSkinMonsterCfgById(skin as number)
    EventMgr.instance.event(EventName.ROLE_SKIN_PANEL_ON_SELECT, { cfg })
  }

  private moveToNear(cell = this.nearest(), ms = CHOSEN_MS): void {
    const { scrollBar, height } = this.headIconPanel
    // Takes back the `false` of `onMouseDownPanel`. The selection is not made here: it follows
    // from the changes of the bar.
    this.btn_try.mouseEnabled = undefined
    engine.tweens.clear(scrollBar)
    engine.tweens.to(scrollBar, { value: cell.y - height / 2 }, ms, { owner: this })
  }

  private onMouseDownPanel(): void {
    // A movement that still runs would pull the list away from the finger.
    engine.tweens.clear(this.headIconPanel.scrollBar)
    this.btn_try.mouseEnabled = false
  }

  private onMouseUpPanel(): void {
    this.headIconPanel.scrollBar.stop()
    // `undefined` brings in the default, the cell that is nearest at the release.
    this.moveToNear(undefined, SNAP_MS)
  }

  onSelSkin({ cfg }: { cfg: Readonly<SkinMonsterCfg> }): void {
    // The list can come back to the ghost that is already shown; her model and trial then stay as
    // they are.
    if (this.curSkinCfg.id === cfg.id) return
    this.curSkinCfg = cfg
    this.trial.refresh()
    this.podium.show(cfg.id)
  }

  private refreshItemLocks(): void {
    const { openSkins } = this.trial
    for (const cell of this._items) cell.refreshLock(openSkins)
    // The first hunt is free.
    if (!PlayerData.instance.IsFinishMonster) return
    this.btn_try.visible = this.lab_freeTimeLeft.visible = false
  }

  // ---- Ways out

  /** Without a trial of the ghost the dialog grants one, and the hunt starts with it. */
  private onStartGame(): void {
    const { id } = this.curSkinCfg
    showHint(this.Tips1, this.cAni1, false)
    playTap('seStart')
    if (!SkinTrial.isRunning(id)) {
      // The hunt begins only when the dialog calls this.
      const suc = () => this.start()
      UIMgr.openUI(ViewTable.UseItemTipView, {
        targetId: PASS_ID,
        goodsCfg: id,
        proCfg: trialLength(id),
        suc,
      })
    } else this.start()
  }

  private start(): void {
    const { id } = this.curSkinCfg
    PlayerData.instance.reduceProp(PASS_ID, 1)
    PlayerData.instance.curGameMonsterSkin = id
    const { instance: match } = GameMgr
    // The old records are given back before the new list takes their place, as the match no longer
    // holds them afterwards.
    for (const ghost of match.monsterDatas) ghost.recover()
    match.monsterDatas = smallGhostRecords(id, match.monsterNum)
    SoundMgr.instance.stopBGM()
    this.leave(ViewTable.MatchView, this.trial.dataFor(id))
  }

  private onQuit(): void {
    playTap('seBack')
    this.leave(ViewTable.PatternSelectView)
  }

  private leave(to: ViewEntry, data?: unknown): void {
    // Comes first, so that no finger turns the model while the screen is being covered.
    this.podium.freeze()
    changeScreen(this, to, { data, cover: [300, 100], uncover: [200, 300] })
  }
}

/**
 * Keys that are whole numbers come in rising order from `Object.entries`, so the list is sorted by
 * id, whatever the order in the table.
 */
const choosable = () =>
  Object.entries(CfgMgr.instance.getMonsterCfg()).flatMap(([id, cfg]) =>
    id.startsWith(CHOOSABLE) ? cfg : [],
  )

/** The player's own ghost. A profile may name a form that nobody can begin as: then the first one of the list. */
function chosenSkin(): Readonly<SkinMonsterCfg> {
  const { curMonsterSkin } = PlayerData.instance
  const isChoosable = String(curMonsterSkin).startsWith(CHOOSABLE)
  const skin = isChoosable ? curMonsterSkin : choosable()[0]?.skinID[0]
  return CfgMgr.instance.getSkinMonsterCfgById(skin as number)
}

/**
 * `ModelStage` loads these before it calls `make`, so each model that `standing` and `summoned`
 * build needs its file here.
 */
function files(skin: number): LoadItem[] {
  const summon = CfgMgr.instance.getSkinMonsterSummonId(skin)
  const urls = [
    CfgMgr.instance.getSkinModelUrl(skin),
    ...(summon ? [CfgMgr.instance.getMonsterSummonModelUrl(summon)] : []),
  ]
  return urls.map((url) => ({ url, type: 'prefab' }))
}

function standing(skin: number): Object3D {
  return idle(GameMgr.instance.mapMgr.createRoleBySkinId(skin))
}

function summoned(skin: number): Object3D[] {
  const summon = CfgMgr.instance.getSkinMonsterSummonId(skin)
  return summon > 0 ? [idle(GameMgr.instance.mapMgr.createRoleBySummonId(summon))] : []
}

function idle(model: Object3D): Object3D {
  // A model without an animator is handed on as it is.
  Animator.of(model)?.play(CfgMgr.instance.getActionCfgById(GhostKingClip.idlestand_2).name)
  return model
}
