import { EntityType, PatternType } from '../../src/core/names/MatchEnums'
import { CfgMgr } from '../../src/data/tables/CfgMgr'
import type { ClassRegistry } from '../../src/engine/ClassRegistry'
import { makeBuffs } from '../../src/entity/body/Buff'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { TREES } from '../../src/match/hunt/trees'
import { startRules } from '../../tests/roles'

/** Hits that nobody feels: those of instruments that fly, lie or work on humans, and of things that no match has. */
const UNFELT = [4003, 4004, 4005, 4006, 4007, 4008, 4009, 4010, 4011, 4012, 4013, 4014, 700101, 30303]
/** Rows that a class only reads numbers from. */
const NUMBERS = [8001001]
const DATA_ONLY: ReadonlySet<string> = new Set([
  ...UNFELT.map((id) => `BeHitAction${id}`),
  ...NUMBERS.map((id) => `BuffData${id}`),
])

/** Whatever a tree, a skill or a bullet names by an id must have a class, or it would silently do nothing. */
export async function checkSkills(): Promise<string[]> {
  const { classes } = await startRules()
  const cfgs = CfgMgr.instance
  const missing = new Set<string>()
  let asker = ''
  const find = classes.find.bind(classes)
  classes.find = ((key: string) => {
    const found = find(key)
    if (!found && !DATA_ONLY.has(key)) missing.add(`${asker} names ${key}, which has no class`)
    return found
  }) as ClassRegistry['find']

  const humans = Object.values(cfgs.getSkinRoleCfg())
  const ghosts = Object.values(cfgs.getSkinMonsterCfg())
  for (const [type, skins] of [
    [EntityType.Player, humans],
    [EntityType.Boss, ghosts],
    [EntityType.Monster, ghosts],
  ] as const) {
    for (const skinCfg of skins) {
      asker = `The tree of skin ${skinCfg.id}`
      const role = { inPattern: PatternType.HiderIII, roleData: { type, skinCfg } } as unknown as RoleEntity
      for (const tree of Object.values(TREES[type])) tree(role)
    }
  }
  for (const { buffID, bulletID, id } of Object.values(cfgs.getSkillCfg())) {
    if (!find(`ReleaseSkill${id}`)) continue
    asker = `Skill ${id}`
    const buffs = [...buffID, ...bulletID.flatMap((bullet) => cfgs.getBulletCfg(bullet).createBuffID)]
    makeBuffs(buffs, {} as RoleEntity)
  }
  return [...missing]
}
