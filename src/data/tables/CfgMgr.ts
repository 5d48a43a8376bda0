import { debugLog } from '../../core/debugLog'
import type { ClipRecord } from '../../core/names/AnimCfg'
import { SceneId } from '../../core/names/Ids'
import {
  CurrencyIconDir,
  GameIconDir,
  GoodsIconDir,
  NavMeshDir,
  PortraitDir,
  Res3DDir,
  SkinIconDir,
} from '../../core/names/ResDir'
import { Utils } from '../../core/Utils'
import { engine } from '../../engine/engine'
import type { LoadItem } from '../../engine/Loader'
import { CfgTables, type Id } from './CfgTables'
import { GoodType, type MasteryCfg } from './goods'
import type { BoxInfo, SceneCfg } from './maps'
import { type BuffStacking, resolveBuffStacking } from './resolveBuffStacking'

/** The main map's navigation mesh lies in one file and, for each door, one more. */
const SPLIT_NAV_MESH = '1_NavMesh'
/** Of the town. They are numbered from 1. */
export const DOORS = 12

/** Columns of a scene that name models to load with it. */
const SCENE_LOAD_KEYS = [
  'obstaclePointKey',
  'hidePointKey',
  'gatePointKey',
  'treasureBoxPointKey',
  'propBoxPointKey',
  'sceneLight',
  'navMesh',
  'navMeshWall',
  'camerawall',
] as const satisfies readonly (keyof SceneCfg)[]

/** Records from here on are ghosts, who have no names of their own. */
const FIRST_GHOST_ID = 1999
const GHOST_NAME = '鬼王'

/** Goods whose icon lies among the currencies wherever it is shown small. */
const CURRENCY_PACK_ID = 807

/** Where the pictures of a kind of goods lie; all others are under `GoodsIconDir`. */
export const GOODS_DIRS: Readonly<Record<number, string>> = {
  [GoodType.role]: PortraitDir,
  [GoodType.roleSkin]: PortraitDir,
  [GoodType.ghostSkin]: PortraitDir,
  [GoodType.trialCard]: PortraitDir,
  [GoodType.roleChip]: CurrencyIconDir,
  [GoodType.ghostChip]: CurrencyIconDir,
  [GoodType.element]: GameIconDir,
  [GoodType.instrument]: GameIconDir,
}

/** Faces of bot players. */
const BOT_ICON_IDS = Array.from({ length: 20 }, (_, i) => 1001 + i)

/** Empty when there is no name. */
const path = (dir: string, name: string | undefined, ending = '') => (name ? dir + name + ending : '')
const model = (name: string | undefined) => path(Res3DDir, name, '.glb')
const navMeshFile = (name: string | undefined) => path(NavMeshDir, name, '.json')
const navMeshPart = (door: number) => `${SPLIT_NAV_MESH}_${String(door).padStart(2, '0')}`

/** The configuration: its tables, the paths that they lead to, and a few rules that only need them. */
export class CfgMgr extends CfgTables {
  static instance: CfgMgr

  // ---- Skills, buffs, bullets, clips

  getSkillReleaseEffectNameById(id: Id): string {
    return this.getSkillById(id).releaseEffect
  }
  getSkillReleaseEffectUrlById(id: Id): string {
    return model(this.getSkillById(id).releaseEffect)
  }
  getSkillHitEffectNameById(id: Id): string {
    return this.getSkillById(id).hitEffect
  }
  getSkillHitEffectUrlById(id: Id): string {
    return model(this.getSkillById(id).hitEffect)
  }
  getSkillperformEffectUrlById(id: Id): string {
    return model(this.getSkillById(id).performEffect)
  }
  getSkillIconById(id: Id): string {
    return path(GameIconDir, this.getSkillById(id)?.skillIcon)
  }
  getBuffEffectName(id: Id): string {
    return this.getBuffCfgById(id)?.specialEffects ?? ''
  }
  getBuffEffectUrl(id: Id): string {
    return model(this.getBuffEffectName(id))
  }
  getbuffStartEffectNameById(id: Id): string {
    return this.getBuffCfgById(id).buffStartEffect
  }
  getbuffStartEffectUrlById(id: Id): string {
    return model(this.getBuffCfgById(id).buffStartEffect)
  }
  getBulletEffectNameById(id: Id): string {
    return this.getBulletCfg(id).bulletSpecialEffects
  }
  getBulletEffectNameUrlById(id: Id): string {
    return model(this.getBulletCfg(id).bulletSpecialEffects)
  }

  /** A new clip record. Clips that the table does not list are named as their key, less the ending. */
  getActionCfgById(key: string): ClipRecord {
    const action = this.tables.action[key]
    return { name: action?.value ?? key.replace(/_[12]$/, ''), time: 1000, loop: action?.ifLoop ?? false }
  }

  /** What happens to the buffs with these ids when another one arrives. */
  resolveBuffStacking(currentBuffIds: readonly number[], newBuffId: number): BuffStacking {
    const typeOf = (id: number) => this.getBuffCfgById(id).buffType
    const type = typeOf(newBuffId)
    const rules = this.tables.effectControl[type]
    if (!rules) throw new Error(`Buff ${newBuffId}: the table effectControl has no row for its type ${type}`)
    const stacking = resolveBuffStacking(currentBuffIds, newBuffId, rules, typeOf)
    debugLog(`Buff ${newBuffId} meets`, currentBuffIds, stacking)
    return stacking
  }

  // ---- Roles and skins

  getRoleNameById(id: Id): string | undefined {
    return Number(id) >= FIRST_GHOST_ID ? GHOST_NAME : this.getRoleCfgById(id)?.name
  }
  getRoleChoiceIconUrl(id: Id): string {
    return path(PortraitDir, this.getRoleCfgById(id)?.choiceIcon)
  }
  getSkinModelUrl(id: Id): string {
    return model(this.getSkinCfgById(id)?.model)
  }
  getSkinRoleModelUrl(id: Id): string {
    return this.getSkinModelUrl(id)
  }
  getSkinMonsterModelUrl(id: Id): string {
    return model(this.getSkinMonsterCfgById(id)?.model)
  }
  /** What is shown while the role is a ghost. */
  getSkinModelGhostUrl(id: Id): string {
    return model(this.getSkinRoleCfgById(id)?.ghostModel)
  }
  getSkinRoleMappingIconUrl(id: Id): string {
    return path(PortraitDir, this.getSkinRoleCfgById(id)?.headIconMapping)
  }
  getSkinMonsterMappingIconUrl(id: Id): string {
    return path(PortraitDir, this.getSkinMonsterCfgById(id)?.headIconMapping)
  }
  getSkinRoleGammingIconUrl(id: Id): string {
    return path(PortraitDir, this.getSkinRoleCfgById(id)?.headIconGameing)
  }
  getSkinMonsterGammingIconUrl(id: Id): string {
    return path(PortraitDir, this.getSkinMonsterCfgById(id)?.headIconGameing)
  }
  getSkinGammingDialogIconUrl(id: Id): string {
    return path(SkinIconDir, this.getSkinCfgById(id)?.headIconGameing)
  }
  getSkinRoleIconUrl(id: Id): string {
    return path(SkinIconDir, this.getSkinRoleCfgById(id)?.playerHeadIcon)
  }
  getSkinMonsterSkinIconUrl(id: Id): string {
    return path(SkinIconDir, this.getSkinMonsterCfgById(id)?.playerHeadIcon)
  }
  getSkinRolePortraitUrl(id: Id): string {
    return path(PortraitDir, this.getSkinRoleCfgById(id)?.verticalDrawing)
  }
  getSkinMonsterPortraitUrl(id: Id): string {
    return path(PortraitDir, this.getSkinMonsterCfgById(id)?.verticalDrawing)
  }
  /** A human's skin has no smaller picture than its portrait. */
  getSkinRoleSkinIconUrl(id: Id): string {
    return this.getSkinRolePortraitUrl(id)
  }
  getCountIconUrl(id: Id): string {
    return path(SkinIconDir, (this.getSkinMonsterCfgById(id) ?? this.getSkinRoleCfgById(id))?.countIcon)
  }
  getAwardIconUrl(id: Id): string {
    return path(PortraitDir, this.getSkinCfgById(id)?.awardIcon)
  }
  getMonsterSummonModelUrl(monsterId: Id): string {
    return this.getSkinMonsterModelUrl(this.getMonsterCfgById(monsterId).skinID)
  }
  /** The small ghost that a boss in this skin calls once it has evolved; 0 for none. */
  getSkinMonsterSummonId(skinId: Id): number {
    const skin = this.getSkinMonsterCfgById(skinId)
    const last = skin.evolveSkinID > 0 ? this.getSkinMonsterCfgById(skin.evolveSkinID) : skin
    return last.monsterSummon
  }
  getSkinMonsterSummonModelUrl(skinId: Id): string {
    return this.getMonsterSummonModelUrl(this.getSkinMonsterSummonId(skinId))
  }

  // ---- Goods

  getGoodsIconInGameById(id: Id): string {
    return path(GameIconDir, this.getPropCfgById(id)?.propIcon)
  }
  getGoodsPeripheryIconUrlById(id: Id): string {
    const dir = Number(id) === CURRENCY_PACK_ID ? CurrencyIconDir : GameIconDir
    return path(dir, this.getGoodsCfgById(id)?.peripheryIcon)
  }
  getGoodsQualityIconUrl(id: Id): string {
    return `${GoodsIconDir}quality_${this.getGoodsCfgById(id).quality}.png`
  }
  getGoodsImageUrlById(id: Id): string {
    if (this.getRoleCfgById(id)) return this.getRoleChoiceIconUrl(id)
    const { goodType, peripheryIcon } = this.getGoodsCfgById(id)
    const isSkin = goodType === GoodType.roleSkin || goodType === GoodType.ghostSkin
    // From its second skin on, a role's picture bears a "u" where the first skin's has its first "e".
    const icon = isSkin && Number(id) % 10 > 1 ? peripheryIcon.replace('e', 'u') : peripheryIcon
    return path(GOODS_DIRS[goodType] ?? GoodsIconDir, icon)
  }
  /** The more of a currency, the fuller the picture. */
  getMoneyIconByIdUrl(id: Id, amount: number): string {
    const icons = this.tables.numMatchIcon[String(id)]?.numMatchIcon ?? []
    const [, icon = ''] = icons.find(([threshold]) => threshold <= Math.max(0, amount)) ?? []
    return GoodsIconDir + icon
  }

  // ---- Maps

  getSceneUrl(id: Id): string {
    return model(this.getSceneCfgById(id).resourceName)
  }
  /** The name by which the navigation knows the map. */
  getSceneNavMeshKey(id: Id): string {
    return this.getSceneCfgById(id).navMesh
  }
  getSceneNavMeshUrl(id: Id): string {
    return model(this.getSceneCfgById(id).navMesh)
  }
  getSceneNavMeshCfgUrl(id: Id): string {
    return navMeshFile(this.getSceneCfgById(id).navMesh)
  }
  /** The part of the main map's navigation mesh that lies in a doorway, doors from 1 to 12. */
  getNavMeshPartUrl(door: number): string {
    return navMeshFile(navMeshPart(door))
  }
  getSceneNavMeshWall(id: Id): string {
    return model(this.getSceneCfgById(id).navMeshWall)
  }
  /** A node of that model. */
  getSceneNavWallNodeName(id: Id): string {
    return this.getSceneCfgById(id).navMeshWall
  }
  getSceneLightUrl(id: Id): string {
    return model(this.getSceneCfgById(id).sceneLight)
  }
  getScenePropBoxUrl(id: Id): string {
    return model(this.getSceneCfgById(id).propBoxPointKey)
  }
  getSceneMachineUrl(id: Id): string {
    return model(this.getSceneCfgById(id).machinePointKey)
  }
  getLookAtBossCamNodeUrl(): string {
    return model('lookAtBossCam')
  }

  // Names of groups of points
  getSceneMachinePointKey(id: Id): string {
    return this.getSceneCfgById(id).machinePointKey
  }
  getSceneGatePointKey(id: Id): string {
    return this.getSceneCfgById(id).gatePointKey
  }
  getSceneCanControlDoorPointKey(id: Id): string {
    return this.getSceneGatePointKey(id)
  }
  getSceneHidePointKey(id: Id): string {
    return this.getSceneCfgById(id).hidePointKey
  }
  getSceneTreasureBoxPointKey(id: Id): string {
    return this.getSceneCfgById(id).treasureBoxPointKey
  }
  getSceneAiRolePlaceKey(id: Id): string {
    return this.getSceneCfgById(id).aiRolePlace
  }
  getScenePatrolPointSmallKey(id: Id): readonly string[] {
    return this.getSceneCfgById(id).patrolPointSmallKey
  }
  getScenePatrolPointBossKey(id: Id): readonly string[] {
    return this.getSceneCfgById(id).patrolPointBossKey
  }
  /** Places for lone souls, by areas. */
  getSceneBoxInfo(id: Id): BoxInfo {
    return this.tables[this.getSceneCfgById(id).boxInfo]
  }
  getSceneMonsterPatrolKeys(id: Id): readonly string[] {
    return this.getScenePatrolPointSmallKey(id)
  }

  /** Everything that a map needs before it is built. */
  getSceneLoadList(id: number): LoadItem[] {
    const scene = this.getSceneCfgById(id)
    const doors = id === SceneId.Town ? Array.from({ length: DOORS }, (_, i) => i + 1) : []
    const models = SCENE_LOAD_KEYS.flatMap((key) =>
      scene[key] === SPLIT_NAV_MESH ? [SPLIT_NAV_MESH, ...doors.map(navMeshPart)] : scene[key] || [],
    )
    // The guide map is the only one that shows its pedestals as one model.
    if (id === SceneId.Guide) models.unshift(scene.machinePointKey)
    return [
      { url: this.getSceneUrl(id), type: 'prefab', priority: 0 },
      { url: this.getSceneNavMeshCfgUrl(id), type: 'json' },
      ...doors.map((door): LoadItem => ({ url: this.getNavMeshPartUrl(door), type: 'json' })),
      ...models.map((name): LoadItem => ({ url: model(name), type: 'prefab' })),
    ]
  }

  // ---- Sounds, ranks, bots

  /** The files of a group that are loaded ahead, each once: both tables of sounds name some. */
  getSoundsListByName(group: string): string[] {
    const sounds = this.getSoundGeneralCfg()
    if (!sounds) {
      console.warn(`The sounds of "${group}" are asked for before the tables are loaded`)
      return []
    }
    const files = [...Object.values(sounds), ...Object.values(this.getSoundCfg() ?? {})]
      .filter((sound) => sound.isLoad && sound.soundPath === group)
      .flatMap((sound) => sound.value)
      .filter((file) => file !== '')
    return [...new Set(files)].map((file) => `${group}/${file}`)
  }

  /** Undefined below the first rank. */
  getMasteryCfgByScore(score: number): MasteryCfg | undefined {
    const ranks = Object.values(this.getMastery())
    const reached = Math.max(0, score)
    const rank = ranks.find(({ scoreSection: [low, high] }) => low <= reached && reached <= high)
    const highest = ranks.at(-1)
    return rank ?? (highest && reached > highest.scoreSection[1] ? highest : undefined)
  }

  /** Names for bots; one may come twice. */
  getRandomNicknames(count: number): string[] {
    const names = Object.values(this.tables.nickname).map((record) => record.nickname)
    return Array.from(
      { length: count },
      () => Utils.randomInArray(names, undefined, engine.freeChance) as string,
    )
  }

  /** Numbers of faces for bots, all different; there are twenty. */
  getRandomBotIconIds(count: number): number[] {
    return Utils.shuffle([...BOT_ICON_IDS], engine.freeChance).slice(0, count)
  }
}
