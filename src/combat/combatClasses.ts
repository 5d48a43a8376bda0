/*
 * Builds one flat table from string keys to classes, where a key is a prefix with an id joined on,
 * so the same number can serve a skill, a hit and a buff without a clash. Rows are grouped by
 * prefix, and the groups are spread into a single object. Were one key to come up twice, the later
 * entry would replace the earlier without a word, so an id belongs in one row of its prefix.
 */
import { SkillFamily, SkillId } from '../core/names/Ids'
import type { AnyClass, ClassTable } from '../engine/ClassRegistry'
import { BuffData } from './buffs/BuffData'
import { AbsorbBuff, DamageBuff, EffectBuff, KarmaStrikeBuff, PropBuff } from './buffs/healthBuffs'
import { AttributeScaleBuff, FreezeBuff, SpeedPercentBuff, SpeedUpBuff } from './buffs/speedBuffs'
import {
  BuffData4005001,
  BuffData4006001,
  BuffData4007001,
  BuffData4009001,
  ForcedChangeBuff,
  ModelSwapBuff,
} from './buffs/stateBuffs'
import { BeHitAction301 } from './hits/BeHitAction301'
import { BossHitAction } from './hits/BossHitAction'
import { SlideHitAction } from './hits/SlideHitAction'
import { AmbushSkill } from './releases/AmbushSkill'
import { BlinkSkill } from './releases/BlinkSkill'
import { BossAttackSkill } from './releases/BossAttackSkill'
import { CampResetSkill } from './releases/CampResetSkill'
import { CASTS, CastSkill } from './releases/CastSkill'
import { ReleaseSkill301, RepelGhostAction } from './releases/ReleaseSkill301'
import { ReleaseSkill4013 } from './releases/ReleaseSkill4013'
import { ReleaseSkill5001 } from './releases/ReleaseSkill5001'
import { ReleaseSkill6001 } from './releases/ReleaseSkill6001'
import { SneakAttackSkill } from './releases/SneakAttackSkill'
import { UsePropSkill } from './releases/UsePropSkill'

const { Ambush, BossAttack, KingAttack, PuppetAttack, SneakAttack, WallPass } = SkillId
/**
 * An id added to a family reaches each row that spreads it. One more in repels gets a
 * ReleaseSkill, a RepelGhostAction and a BeHitAction at once; one more in strikes gets a
 * ReleaseSkill and a BeHitAction.
 */
const { blows, drains, props, repels, strikes } = SkillFamily

/**
 * Turns each row of a class and its ids into one entry per id. With the prefix BuffData, the row
 * [DamageBuff, 4001001, 4002001] gives BuffData4001001 and BuffData4002001, both served by
 * DamageBuff. A row whose family is empty adds nothing.
 */
const serve = (prefix: string, ...rows: (readonly [AnyClass, ...number[]])[]): ClassTable =>
  Object.fromEntries(rows.flatMap(([served, ...ids]) => ids.map((id) => [prefix + id, served])))

/** Which class carries out which skill, hit and buff. Ids that stand nowhere here are data only. */
export const combatClasses: ClassTable = {
  ...serve(
    'ReleaseSkill',
    [ReleaseSkill301, ...repels],
    [CastSkill, ...CASTS],
    [ReleaseSkill4013, 4013],
    [ReleaseSkill5001, ...strikes],
    [ReleaseSkill6001, ...drains],
    [BlinkSkill, WallPass],
    [SneakAttackSkill, SneakAttack],
    [AmbushSkill, Ambush],
    [UsePropSkill, ...props],
    [CampResetSkill, 9002],
    [BossAttackSkill, PuppetAttack, BossAttack, KingAttack],
  ),
  ...serve('RepelGhostAction', [RepelGhostAction, ...repels]),
  ...serve(
    'BeHitAction',
    [BeHitAction301, ...repels],
    [BossHitAction, 4001, 4002, ...strikes],
    [SlideHitAction, ...blows],
  ),
  ...serve(
    'BuffData',
    [BuffData, 4013001],
    [DamageBuff, 4001001, 4002001],
    [EffectBuff, 4010001, 4011001, 4014001],
    [KarmaStrikeBuff, 5001001, 5002001, 5003001, 5004001, 5005001],
    [AbsorbBuff, 6001001, 6002001],
    [PropBuff, 30101, 31701, 30201, 31501, 30202, 30105],
    [FreezeBuff, 4003001],
    [SpeedPercentBuff, 6001002, 6002002, 9001001],
    [AttributeScaleBuff, 4012001],
    [SpeedUpBuff, 8004001],
    [BuffData4005001, 4005001],
    [BuffData4006001, 4006001],
    [ForcedChangeBuff, 4004001],
    [BuffData4007001, 4007001],
    [BuffData4009001, 4009001],
    [ModelSwapBuff, 4008001],
  ),
}
