import { CfgMgr } from '../data/tables/CfgMgr'
import type { EffectCfg, SkillCfg } from '../data/tables/combat'

/** Some skills have their numbers in the first effect of their first buff. */
export function numbersOf({ buffID }: SkillCfg): Readonly<EffectCfg> {
  const { createEffectID } = CfgMgr.instance.getBuffCfgById(buffID[0] as number)
  return CfgMgr.instance.getEffectCfgById(createEffectID[0] as number)
}
