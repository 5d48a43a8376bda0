import { Vector3 } from 'three'
import { EventMgr } from '../core/EventMgr'
import { GlobalSetting } from '../core/GlobalSetting'
import { EventName } from '../core/names/EventName'
import { EntityType, GhostStage } from '../core/names/MatchEnums'
import { SoundMgr } from '../core/SoundMgr'
import { RangeDetect } from '../core/space/RangeDetect'
import { CfgMgr } from '../data/tables/CfgMgr'
import type { EffectCfg, SkillCfg } from '../data/tables/combat'
import type { MonsterCfg } from '../data/tables/roles'
import { forward } from '../engine/scene/transform'
import { setTarget } from '../entity/memory/claims'
import type { RoleEntity } from '../entity/role/RoleEntity'
import { GameMgr } from '../match/GameMgr'

// What skills, buffs and reactions have in common.

const axis = new Vector3()

/** Some skills have their numbers in the first effect of their first buff. */
export function numbersOf({ buffID }: SkillCfg): Readonly<EffectCfg> {
  const { createEffectID } = CfgMgr.instance.getBuffCfgById(buffID[0] as number)
  return CfgMgr.instance.getEffectCfgById(createEffectID[0] as number)
}

/** What the role does is heard by the player. */
export function playNear({ sp }: RoleEntity, name: string, loops = 1): void {
  const player = GameMgr.instance.roleEntity
  const { soundAppearRadius } = CfgMgr.instance.getGlobalCfg()
  if (!name || !player || player.sp.position.distanceTo(sp.position) > soundAppearRadius.value) return
  SoundMgr.instance.playSoundByName(name, 0, loops)
}

/** The other one stands in the sector that opens where the role looks. */
export function isAhead(
  { sp }: RoleEntity,
  other: RoleEntity,
  radius: number,
  halfAngle: number,
  offset = 0,
): boolean {
  return RangeDetect.sectorRangeDectect(
    forward(sp, axis),
    sp.position,
    other.sp.position,
    radius,
    halfAngle,
    offset,
  )
}

/** The other one stands in the same sector at the role's back. */
export function isBehind({ sp }: RoleEntity, other: RoleEntity, radius: number, halfAngle: number): boolean {
  const back = forward(sp, axis).negate()
  return RangeDetect.sectorRangeDectect(back, sp.position, other.sp.position, radius, halfAngle)
}

/** A small ghost that waits to be summoned is nowhere, though it has a place. */
export const ghostsOnStage = (): RoleEntity[] =>
  GameMgr.instance.monsterCampEntitys.filter(({ canOverlap }) => canOverlap)

export function nearestTo({ sp }: RoleEntity, others: readonly RoleEntity[]): RoleEntity | null {
  let nearest: RoleEntity | null = null
  let least = Infinity
  for (const other of others) {
    const distance = sp.position.distanceToSquared(other.sp.position)
    if (distance >= least) continue
    least = distance
    nearest = other
  }
  return nearest
}

export function showHealth(role: RoleEntity): void {
  const { HP, MaxHP, type } = role.roleData
  if (type === EntityType.Player) EventMgr.instance.event(EventName.UpdateHeadIcon, role)
  else if (type === EntityType.Boss) GameMgr.instance.gameViewMgr.setBossHeadhp(HP, MaxHP)
}

/** Small ghosts and puppets earn for the boss, who alone can spend it. The player sees what his ghost gets. */
export function earnEvilKarma(ghost: RoleEntity, amount: number, ms = 1000): void {
  const { bossMonsterEntitys, gameViewMgr } = GameMgr.instance
  const boss = ghost.roleData.type === EntityType.Boss ? ghost : (bossMonsterEntitys[0] ?? ghost)
  GameMgr.instance.reducebadKarma(boss, amount)
  if (!boss.isMainRole) return
  gameViewMgr.addEvilKarmaAnis(ms, amount)
  if (boss !== ghost) checkEvolution(boss)
}

export const priceOfNextForm = ({ roleData }: RoleEntity) =>
  (roleData.cfg as MonsterCfg).evilKarmaNumForEvolve

/** Answers whether the boss has earned its next form. A player's boss is ordered to take it. */
export function checkEvolution(ghost: RoleEntity): boolean {
  const { bttree, gameInfo, isMainRole, isPhase, roleData } = ghost
  if (roleData.type !== EntityType.Boss || isPhase === GhostStage.GhostKing) return false
  if (gameInfo.soakUpNum < priceOfNextForm(ghost)) return false
  if (isMainRole) bttree.database.setData('IsStartUpGrade', true)
  return true
}

/** A ghost that is hurt while it takes a human over lets go of him. */
export function endPossession(ghost: RoleEntity): void {
  if (ghost.stateSystem.isPossess) setTarget(ghost, 'ChangeRole', null)
}

/** For those who test: nothing harms the player's role. */
export const isUntouchable = ({ isMainRole }: RoleEntity): boolean => GlobalSetting.debug_god && isMainRole
