/*
 * Holds the rules for roles, monsters, their skins, and the tables of trial cards, bots, modes and
 * keys around them. Roles and skins point at each other, and the `row` functions test that both
 * sides agree. Several ids are made from others by arithmetic: the first skin of a role, the card
 * of a skin, the skill by which a skin summons. Whoever changes an id must therefore change what
 * is derived from it, or these rules report it.
 */
import { SkillFamily, SkillId } from '../../../../src/core/names/Ids'
import { MonsterType } from '../../../../src/data/tables/roles'
import {
  atLeast,
  flag,
  id,
  idAsText,
  idOrNone,
  ids,
  listOf,
  must,
  number,
  oneOf,
  pair,
  positive,
  type Rule,
  range,
  sound,
  text,
  triple,
  whole,
  within,
  words,
} from '../Rule'
import { face, icon, karma, model, ms, rowId, skinFace, speed } from './columns'
import type { GroupRules, RowRules } from './TableRules'

/**
 * Columns that roles and monsters have in common. They are spread into both tables, so a tighter
 * bound here holds for either; what differs between the two, such as `veerSpeed`, is set in each
 * table.
 */
const fighter = {
  id: rowId,
  name: words,
  intShowOrder: atLeast(1),
  choiceIcon: face,
  skillName: text,
  skillIcon: icon,
  propertyText_background: text,
  attackPoint: atLeast(0),
  healthPoint: atLeast(0),
  defensePoint: atLeast(0),
  faceAngleFromHitSlideDirection: within(0, 360),
  walkAddSpeed: positive,
  stopAddSpeed: positive,
  exorciseKeep_ef: model,
  exorciseEnd_ef: model,
  exorciseTime: positive,
}

/**
 * The same for skins: the columns that `skinRole` and `skinMonster` share, each adding its own
 * after the spread.
 */
const skin = {
  id: rowId,
  name: words,
  defaultSkin: flag,
  verticalDrawing: face,
  normalTexture: text,
  playerHeadIcon: skinFace,
  headIconMapping: face,
  headIconGameing: face,
  countIcon: skinFace,
  awardIcon: face,
  adTryOut: flag,
  adTryOutRewardNum: atLeast(0),
  ticketTryOutRewardNum: atLeast(0),
}

/** A skill that no tree of its role knows would stay chosen for ever. */
const skillsAmong = (...known: number[]): Rule<readonly number[]> => ({
  // Both rules must be met: the id has a row in `skill`, and it is one of the known numbers. A
  // rule that is met gives undefined, so `??` goes on to the second, and otherwise the first
  // reason stands. The row of `skinRole` tests for itself that its lists are not empty.
  check: (value, content, row) =>
    ids('skill').check(value, content, row) ?? listOf(oneOf(...known)).check(value, content, row),
})

export const roles = {
  role: {
    columns: {
      ...fighter,
      skinID: ids('skinRole', 1),
      professionType: atLeast(1),
      profession: words,
      orientWords_1: words,
      orientWords_2: words,
      orientIcon_1: icon,
      orientIcon_2: icon,
      deity: text,
      trueWordsText: text,
      puppetID: id('monster'),
      goodKarmaVolume: karma,
      absorbLineAtHealth: atLeast(0),
      // The clips of walking, sneaking and exploring fit these speeds and no others.
      veerSpeed: within(960, 1120),
      walkSpeed: within(3.8, 4.3),
      exploreSpeed: within(1.3, 1.8),
      exploreAddSpeed: positive,
      sneakSpeed: within(1.4, 1.6),
      sneakAddSpeed: positive,
      crawlSpeed: positive,
      crawlAddSpeed: positive,
      visionOriginDotY: positive,
      perceptionRadius: positive,
      gaspInHidingVoice: sound,
      exploreStartFinger_ef: model,
      exploreStartFingerEfDelayTime: ms,
      exploreStartFingerEfKeepTime: ms,
      exploreStartEffectTime: ms,
      exploreStart_ef: model,
      exploreKeep_ef: model,
      arrayTime: positive,
      arrayAction: words,
      arrayActionTime: positive,
      rescueTime: positive,
      rescuedResumeHealth: positive,
      rescuedResumeEnlivener: atLeast(0),
      enlivenerNum: atLeast(0),
    },
    row: ({ id, skinID }, { tables }) => {
      // Role 12 must begin with 12 * 100 + 1 = 1201. An empty list would fail here as well.
      if (skinID[0] !== id * 100 + 1)
        return ['skinID', `must begin with ${id * 100 + 1}, the skin that the role starts with`]
      // Each skin in the list must name this role in its own `roleID`. A skin without a row gives
      // undefined and so counts as a stranger, too.
      const stranger = skinID.find((skin) => tables.skinRole[skin]?.roleID !== id)
      if (stranger) return ['skinID', `lists ${stranger}, which skinRole gives to another role`]
    },
  },

  monster: {
    columns: {
      ...fighter,
      skinID: ids('skinMonster', 1),
      type: oneOf(...Object.values(MonsterType)),
      typeDesc: words,
      skillText: text,
      exorciseAddHealth: atLeast(0),
      secedeAtHealth: atLeast(0),
      enlivenerAbsorbTime: atLeast(0),
      veerSpeed: within(600, 1200),
      walkSpeed: speed,
      runSpeed: speed,
      runAddSpeed: positive,
      evolveID: idOrNone('monster'),
      evilKarmaNumForEvolve: karma,
      soulFeederGrowAddValue: number,
      betrayByExploreGainEnmity: number,
      perception_auditory: atLeast(0),
      perception__vision: atLeast(0),
      visionRange_angle: within(108, 216),
      enmityTriggerDistance_prowl_auditory: atLeast(0),
      enmityTriggerHighstAdd_prowl_auditory: atLeast(0),
      enmityTriggerDistance_normal_auditory: atLeast(0),
      enmityTriggerHighstAdd_normal_auditory: atLeast(0),
      enmityTriggerDistanceDecrement_normal_auditory: atLeast(0),
      enmityTriggerDistanceDecrement_normal_auditory_bossPattern: atLeast(0),
      enmityTriggerDistance_normal_vision: within(18, 30),
      enmityTriggerHighstAdd_normal_vision: atLeast(0),
      enmityTriggerDistanceDecrement_normal_vision: atLeast(0),
      enmityTriggerDistanceDecrement_normal_vision_bossPattern: atLeast(0),
    },
    row: ({ type, runSpeed }) => {
      // Both ends belong to the range. A speed of 3 suits a puppet alone, 5 suits the other types,
      // and 4 suits none of them.
      const [low, high] = type === MonsterType.puppet ? [2.5, 3.5] : [4.4, 5.4]
      if (runSpeed < low || runSpeed > high)
        return ['runSpeed', `must be from ${low} to ${high}, which its clips fit, is ${runSpeed}`]
    },
  },

  skinRole: {
    columns: {
      ...skin,
      skinName: words,
      roleID: id('role'),
      keyID: idAsText('key'),
      model: must(model),
      zombieTexture: text,
      ghostModel: model,
      normalAttack: skillsAmong(...SkillFamily.strikes),
      skillID: ids('skill'),
      skillID_2: skillsAmong(...SkillFamily.repels),
      hitSound: sound,
      propsGrid: atLeast(1),
      summonID: idOrNone('monster'),
    },
    row: ({ id, roleID, normalAttack, skillID_2 }, { tables }) => {
      // The other half of the test in `role`, which sees only the skins that a role lists. A skin
      // that names a role but is left out of its list is found here. A role that does not exist
      // ends in the same fault.
      if (!tables.role[roleID]?.skinID.includes(id))
        return ['roleID', `names role ${roleID}, whose skinID lacks this skin`]
      if (normalAttack.length === 0) return ['normalAttack', 'must name the strike of the help button']
      if (skillID_2.length === 0) return ['skillID_2', 'must name the skill that repels ghosts']
    },
  },

  skinMonster: {
    columns: {
      ...skin,
      figureType: whole,
      profession: words,
      quality: within(1, 5),
      monsterID: id('monster'),
      evolveSkinID: idOrNone('skinMonster'),
      // A puppet wears the model of the human that it was.
      model,
      normalAttack: skillsAmong(...SkillFamily.blows),
      skillID: skillsAmong(...SkillFamily.drains, SkillId.WallPass, SkillId.Ambush),
      monsterSummon: idOrNone('monster'),
      monsterSummonSkin: idOrNone('skinMonster'),
      summonSkill: idOrNone('skill'),
      appearanceSound: sound,
      footstepSound: listOf(sound, 4),
    },
    row: ({ id, monsterID, normalAttack, model, evolveSkinID, summonSkill }, { tables }) => {
      // `type` is undefined if the monster does not exist. The tests below still work: an empty
      // model is reported first, and otherwise the missing `skinID` leads to the fault of
      // `monsterID`. Whatever comes after that may count on a monster that exists.
      const type = tables.monster[monsterID]?.type
      if (!model && type !== MonsterType.puppet) return ['model', 'is empty, which only puppets may be']
      if (!tables.monster[monsterID]?.skinID.includes(id))
        return ['monsterID', `names monster ${monsterID}, whose skinID lacks this skin`]
      // Only the type `ghost` has to name a further skin; for the others `evolveSkinID` is not
      // tested here.
      if (type === MonsterType.ghost && !evolveSkinID)
        return ['evolveSkinID', 'must name the king that this ghost becomes']
      // The first two digits of the skin's id give way to a 5: 20101 leaves `101` and makes 5101.
      // The cut is made in the text so that zeros are kept: 2101 leaves `01` and makes 501, not
      // 51.
      const summon = Number(`5${String(id).slice(2)}`)
      if ((type === MonsterType.ghost || type === MonsterType.king) && summonSkill !== summon)
        return ['summonSkill', `must be ${summon}, by which this skin summons`]
      // The skill that must come first in `normalAttack`, by type. A type without an entry gives
      // undefined and is not tested. What follows the first skill is bound only by the column
      // rule.
      const attacks: Record<number, number> = {
        [MonsterType.ghost]: SkillId.BossAttack,
        [MonsterType.king]: SkillId.KingAttack,
        [MonsterType.puppet]: SkillId.PuppetAttack,
      }
      const attack = attacks[type ?? 0]
      if (attack && normalAttack[0] !== attack)
        return ['normalAttack', `must be ${attack}, the attack that its tree knows`]
    },
  },

  skinChips: { columns: { id: rowId, roleID: id('skinRole', 'skinMonster'), exchangeNum: positive } },

  probation: {
    columns: {
      id: rowId,
      name: words,
      tryRange: atLeast(1),
      value: listOf(id('skinRole', 'skinMonster'), 1),
      timingTry: positive,
    },
    // The last three digits of a card's id are cut off: 101001 and 101002 both belong to skin 101,
    // which must come first in `value`. The rule of `goods` builds the id of the first card from
    // the skin in the same way, so the factor 1000 must stay equal in both.
    row: ({ id, value }) =>
      Math.floor(id / 1000) === value[0]
        ? undefined
        : ['value', `must begin with ${Math.floor(id / 1000)}, the skin that the card's id names`],
  },

  aiManagement: {
    columns: {
      id: rowId,
      skinRoleID: ids('skinRole', 4),
      skinBossID: ids('skinMonster', 1),
      behaviorTreeID: whole,
      behaviorID: whole,
    },
    row: ({ skinRoleID }, { tables }) => {
      // Looks up the role behind each skin, because two different skins may belong to one role,
      // which comparing the skins alone would not show.
      const roles = skinRoleID.map((skin) => tables.skinRole[skin]?.roleID)
      // A Set drops repeats: the roles 1, 2, 2 and 4 leave three of four, so two skins share a
      // role. Two skins without a row would both give undefined and count as a repeat.
      if (new Set(roles).size < roles.length) return ['skinRoleID', 'must name skins of different roles']
    },
  },

  level: { columns: { id: rowId, aiManagementID: id('aiManagement') } },

  mode: {
    columns: {
      id: rowId,
      modeName: words,
      aiRoleNum: within(1, 4),
      aiCrittersNum: atLeast(0),
      aiBossNum: atLeast(1),
      sceneID: ids('scene', 1),
      gameTime: positive,
      startOrganNum: atLeast(0),
      organUnlockNum: atLeast(0),
      organMaintenanceNum: atLeast(0),
      gatherGemNumber: atLeast(0),
      TreasureBoxNum: atLeast(0),
      PropBoxNum: atLeast(0),
      treasureChest: atLeast(0),
      propsBox: atLeast(0),
      startCountdown: atLeast(0),
    },
  },

  key: {
    columns: {
      id: rowId,
      name: words,
      keyModel: must(model),
      ef_betrayRipple: model,
      motionChangeDistance: pair(positive),
      motionChangeStay: pair(atLeast(0)),
      motionSpeed: pair(positive),
      betrayRippleRange: range(positive),
      betrayRippleTime: positive,
      betrayLoopTime: positive,
    },
  },
} satisfies RowRules<
  | 'role'
  | 'monster'
  | 'skinRole'
  | 'skinMonster'
  | 'skinChips'
  | 'probation'
  | 'aiManagement'
  | 'level'
  | 'mode'
  | 'key'
>

/**
 * This table holds lists of rows, so `GroupRules` takes the row type from the elements of those
 * lists. The column rules are written as for any other row.
 */
export const rolesInGroups = {
  dynamicDifficulty: {
    columns: {
      records: words,
      seriesNum: atLeast(0),
      hatredDistanceChange_visual: within(-0.9, 1),
      hatredAngleChange_visual: within(-0.9, 1),
      hatredDistanceChange_hear: within(-0.9, 1),
      preAttackDistanceRangeMultiplier: range(positive),
      preAttackAngleRangeMultiplier: range(positive),
      startToFleeDelayTime_hideMode: range(ms),
      startToFleeDelayTime_boosMode: range(ms),
      aiIDSet: ids('aiManagement'),
      safeBoxStayTime: range(atLeast(0)),
      matchProfessionFitWeight: pair(atLeast(0)),
      matchWeaponQualityWeight: triple,
      responseTimeForExploreStart: range(ms),
    },
  },
} satisfies GroupRules<'dynamicDifficulty'>
