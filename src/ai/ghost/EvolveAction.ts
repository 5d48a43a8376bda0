import { checkEvolution, priceOfNextForm } from '../../combat/priceOfNextForm'
import { SourceMat } from '../../core/MatCache'
import { GhostKingClip } from '../../core/names/ClipNames'
import { FirstHint, GameTip, News } from '../../core/names/HudTexts'
import { AttrName, EntityType, GhostStage } from '../../core/names/MatchEnums'
import { SoundMgr } from '../../core/SoundMgr'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { PlayerData } from '../../data/player/PlayerData'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { SkinMonsterCfg } from '../../data/tables/roles'
import { engine } from '../../engine/engine'
import { seenMarkOf } from '../../entity/role/looks'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { recoverNode } from '../../entity/things/recoverNode'
import { GameMgr } from '../../match/GameMgr'
import { BTAction } from '../framework/BTAction'
import { BTStatus } from '../framework/BTEnums'
import { GrowthShot } from './GrowthShot'
import { playClip } from './playClip'

/** How a boss leaves one form for the next. */
const TURNS = {
  [GhostStage.Wraith]: { effect: 'er_2000_upg_01', sound: 'seEvolveWraith', next: GhostStage.Ghosts },
  [GhostStage.Ghosts]: { effect: 'er_2002_upg_01', sound: 'seSkillUltra', next: GhostStage.GhostKing },
} as const
const EFFECT_MS = 3100
/** The new form stands there, and after a while it threatens. */
const CHANGE_MS = 2600
const STAND_MS = 1500

/** The skin of its next form; 0 for who has none. */
export function nextSkinOf({ isPhase, roleData }: RoleEntity): number {
  if (roleData.type !== EntityType.Boss) return 0
  if (isPhase === GhostStage.Wraith) return PlayerData.instance.curGameMonsterSkin
  return (roleData.skinCfg as SkinMonsterCfg).evolveSkinID
}

export const isAlive = ({ attrSystem }: RoleEntity) => attrSystem.getData(AttrName.healthPoint) > 0

/**
 * The boss turns into its next form. That belongs to the boss and goes on whatever else it is made to do; only its
 * death or the end of the match stops it.
 */
export class EvolveAction extends BTAction {
  /** Who can pay for the form after the next one goes on at once. */
  override execute(): BTStatus {
    const { entity } = this
    if (!entity.isEvolve) {
      entity.isEvolve = true
      if (!entity.isMainRole && entity.isPhase === GhostStage.Wraith) warn()
      engine.timer.sequence(entity, () => this.evolve())
    }
    return BTStatus.Running
  }

  private async evolve(): Promise<void> {
    const { entity } = this
    const shot = entity.isMainRole ? new GrowthShot(entity) : null
    const { mapMgr } = GameMgr.instance
    const { effect, next, sound } = TURNS[entity.isPhase as keyof typeof TURNS]
    this.letGo()
    playClip(entity, GhostKingClip.elevation_2)
    void mapMgr.showEffectForTime(effect, entity.sp.position, EFFECT_MS)
    shot?.begin(CHANGE_MS)
    await engine.timer.wait(CHANGE_MS, entity)
    if (isAlive(entity) && !GameMgr.instance.gameOverLock) {
      SoundMgr.instance.playSoundByName(sound)
      const skinId = nextSkinOf(entity)
      GameMgr.instance.reducebadKarma(entity, -priceOfNextForm(entity))
      entity.isPhase = next
      this.setData(skinId)
      shot?.change()
      await engine.timer.wait(STAND_MS, entity)
      const threatens = playClip(entity, GhostKingClip.taunt_2)
      shot?.end(threatens)
      await engine.timer.wait(threatens, entity)
      this.tell(next)
    }
    entity.isEvolve = false
    this.write('IsStartUpGrade', false)
    if (entity.isMainRole) checkEvolution(entity)
  }

  /** Whatever it held, and what hung on its old form. */
  private letGo(): void {
    const { entity } = this
    const { gameViewMgr, mapMgr } = GameMgr.instance
    mapMgr.recoverEffect(entity.bossSelfSp)
    entity.bossSelfSp = null
    entity.sp.visible = true
    gameViewMgr.view.lastbosshpmask = 1
    this.write('MonsterSoulSucking', null)
    this.write('PossessEntity', null)
    if (!entity.isMainRole) return
    entity.skillSystem.normalCd.stop()
    gameViewMgr.showAttkBtn(false)
    this.hideButtons()
    TrackEvent.trackEvent('all21')
  }

  /** Takes another form, as strong as that is when it is fresh, where the old one stood. */
  setData(skinId: number): void {
    const { entity } = this
    const { attrSystem, hatredSystem, roleData, skillSystem, sp } = entity
    const { gameViewMgr, mapMgr } = GameMgr.instance
    roleData.wear(skinId)
    // It has meanwhile chosen a blow of its old form.
    this.write('SelSkill', null)
    skillSystem.clearSkills()
    skillSystem.otherSkills = []
    skillSystem.initByCfg(roleData.skinCfg)
    attrSystem.initByCfg(roleData.cfg)
    gameViewMgr.setBossHeadhp(roleData.HP, roleData.MaxHP)
    gameViewMgr.setBossHeadIcon(roleData.gamingIconUrl)

    const model = mapMgr.createRole(roleData)
    model.position.copy(sp.position)
    model.quaternion.copy(sp.quaternion)
    entity.setSpriteModel(model)
    engine.poses.cut(model)
    recoverNode(sp)
    entity.resetAniName()
    entity.drawDebugRanges()
    entity.changeMat(SourceMat)
    if (entity.checkSp) entity.checkSp = seenMarkOf(model)
    hatredSystem.resetAllHatredValue()
    hatredSystem.audiHatreds.init()
    hatredSystem.visionHatreds.init()
    playClip(entity, GhostKingClip.idleshow_2)
    if (entity.isMainRole) this.showPlayer()
  }

  private showPlayer(): void {
    const { entity } = this
    const { gameViewMgr } = GameMgr.instance
    const attack = CfgMgr.instance.getSkillById(entity.roleData.skinCfg.normalAttack[0] as number)
    gameViewMgr.setAttackIcon(CfgMgr.instance.getSkillIconById(attack.id))
  }

  private tell(form: GhostStage): void {
    const { entity } = this
    const match = GameMgr.instance
    if (entity.isMainRole) {
      match.gameViewMgr.onBossTypeChange(form)
      if (form === GhostStage.GhostKing) match.gameViewMgr.resetCallBtnIcon()
      this.hideButtons()
      match.showKarma(entity)
      match.showGameTip(GameTip.Grown)
    } else if (form === GhostStage.Ghosts && PlayerData.instance.isTaught) {
      // The news say the same.
      match.gameViewMgr.SetFirstHintsVisible(FirstHint.BossGrows, false)
      match.announce(News.BossGrown)
    }
  }

  private hideButtons(): void {
    const { gameViewMgr } = GameMgr.instance
    gameViewMgr.showCheckBtn(false)
    gameViewMgr.showThroughWallBtn(false)
    gameViewMgr.showFakerBtn(false)
  }
}

/** A new player hears and reads that the ghost grows. */
function warn(): void {
  const { isFirstHints, isTaught } = PlayerData.instance
  if (!isTaught) SoundMgr.instance.playSoundByName('seKarmaFull')
  if (!isFirstHints.Update) return
  isFirstHints.Update = false
  GameMgr.instance.gameViewMgr.showHintFor(FirstHint.BossGrows)
}
