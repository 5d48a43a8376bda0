/*
 * Gives the whole configuration one type, each table under its own key. `CfgTables.init` fills
 * that object from the loader and casts it, so the compiler never compares the loaded JSON with
 * these shapes. `init` checks just the keys of `CfgPath`; a key that stood only here would stay
 * undefined without an error.
 */
import type { KeyTable, Table } from './columns'
import type {
  BuffCfg,
  BulletCfg,
  Effect3DCfg,
  EffectCfg,
  EffectControlCfg,
  ElementRelevantCfg,
  KarmaCfg,
  SkillCfg,
} from './combat'
import type {
  AccountGradeCfg,
  AccountScoreCfg,
  GoodsCfg,
  IdReplaceCfg,
  MasteryCfg,
  NumMatchIconCfg,
  PlayerLevelCfg,
  PropCfg,
  WelfareOffer,
} from './goods'
import type {
  BoxCreateCfg,
  BoxCreateControlCfg,
  BoxInfo,
  BoxPoolCfg,
  GatePathCfg,
  SceneCfg,
  ScenesInfo,
} from './maps'
import type { AiManagementCfg, DifficultyStep, KeyCfg, LevelCfg, ModeCfg } from './match'
import type { MonsterCfg, ProbationCfg, RoleCfg, SkinChipsCfg, SkinMonsterCfg, SkinRoleCfg } from './roles'
import type {
  ActionCfg,
  AnnunciationCfg,
  DeviceModel,
  NicknameCfg,
  PopupCfg,
  ShareCfg,
  SoundCfg,
} from './texts'
import type { DeedValues, EnmityValues, GlobalValues, PictureValues } from './values'

/** Every table, by the key under which its file is listed. */
export interface Tables {
  monster: Table<MonsterCfg>
  role: Table<RoleCfg>
  global: KeyTable<GlobalValues>
  enmityTrigger: KeyTable<EnmityValues>
  scene: Table<SceneCfg>
  skinMonster: Table<SkinMonsterCfg>
  skinRole: Table<SkinRoleCfg>
  buff: Table<BuffCfg>
  bullet: Table<BulletCfg>
  effect: Table<EffectCfg>
  level: Table<LevelCfg>
  mode: Table<ModeCfg>
  skill: Table<SkillCfg>
  prop: Table<PropCfg>
  aiManagement: Table<AiManagementCfg>
  scenesInfo: ScenesInfo
  /**
   * `getSceneBoxInfo` uses a scene's `boxInfo` value as the key into the tables, so key and column
   * must change together.
   */
  boxInfo_100: BoxInfo
  boxInfo_101: BoxInfo
  goods: Table<GoodsCfg>
  /**
   * Looked up by a buff's `buffType`, not its id; `CfgMgr.resolveBuffStacking` throws when the
   * type has no row.
   */
  effectControl: Table<EffectControlCfg>
  nickname: Table<NicknameCfg>
  soundGeneral: Table<SoundCfg>
  accountScore: Table<AccountScoreCfg>
  accountGrade: Table<AccountGradeCfg>
  numMatchIcon: Table<NumMatchIconCfg>
  /**
   * Ids must rise with the scores: integer keys enumerate in ascending order, and
   * `getMasteryCfgByScore` gives the last row to scores above its range.
   */
  mastery: Table<MasteryCfg>
  playerLevel: Table<PlayerLevelCfg>
  welfare: { readonly [goodsId: string]: readonly WelfareOffer[] }
  skinChips: Table<SkinChipsCfg>
  drumlinPopupWindow: Table<PopupCfg>
  drumlinModel: readonly DeviceModel[]
  pellixModel: readonly DeviceModel[]
  sorrelShare: Table<ShareCfg>
  probation: Table<ProbationCfg>
  dynamicDifficulty: { readonly [group: string]: readonly DifficultyStep[] }
  idReplace: Table<IdReplaceCfg>
  deedDecision: KeyTable<DeedValues>
  boxPool: Table<BoxPoolCfg>
  /**
   * A clip without a row, say `run_2`, gets the name `run` and does not loop.
   */
  action: Table<ActionCfg>
  elementRelevant: Table<ElementRelevantCfg>
  effect3D: Table<Effect3DCfg>
  annunciation: Table<AnnunciationCfg>
  sound: Table<SoundCfg>
  boxCreate: Table<BoxCreateCfg>
  boxCreateConctrol: { readonly [areas: string]: readonly BoxCreateControlCfg[] }
  karma: Table<KarmaCfg>
  key: Table<KeyCfg>
  pictrue: KeyTable<PictureValues>
  gatePath: Table<GatePathCfg>
}

export type TableName = keyof Tables
