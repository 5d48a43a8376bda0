/*
 * Holds what the rows of the skill, buff, effect and bullet tables, and of some smaller ones, must
 * satisfy. Column rules look at one value, which may be an id in another table; a `row` function
 * compares columns of one row, and a `table` function looks at all rows together. These functions
 * answer with the place and the reason of the first fault, or with nothing. The tables refer to
 * each other in circles: a skill names buffs, and a buff may create skills, bullets and further
 * buffs.
 */
import {
  atLeast,
  clip,
  flag,
  id,
  idOrNone,
  ids,
  listOf,
  must,
  number,
  oneOf,
  positive,
  type Rule,
  share,
  sound,
  text,
  triple,
  whole,
  within,
  words,
} from '../Rule'
import { icon, karma, model, ms, rowId, speed } from './columns'
import type { RowRules } from './TableRules'

/** Elements of a value may be numbers, lists of them, or lists of lists. */
const effectValue: Rule<null | number | readonly number[] | readonly (readonly number[])[]> = {
  check(value) {
    // Calls itself for lists, so [1, [2, 3]] passes, and so does an empty list, because `every`
    // holds where there are no elements. Null is allowed only as the whole value: inside a list it
    // reaches `Number.isFinite`, which refuses it, as it refuses a number written as text.
    const isValue = (one: unknown): boolean =>
      Array.isArray(one) ? one.every(isValue) : Number.isFinite(one)
    return value === null || isValue(value) ? undefined : 'must be a number, a list of numbers, or null'
  },
}

/**
 * `satisfies` at the end compares this object with the row types: a column without a rule, or a
 * rule without a column, does not compile. A new column of a row type therefore needs its rule
 * here.
 */
export const combat = {
  skill: {
    columns: {
      id: rowId,
      skillName: words,
      skillShowName: words,
      skillSort: within(0, 8),
      skillSortText: words,
      skillDesc: words,
      skillType: whole,
      triggerType: whole,
      skillIcon: must(icon),
      consumeKarma: karma,
      aiUseSkills: flag,
      usePriorityDefineWeight: atLeast(0),
      cdTime: ms,
      cameraEffect: text,
      releaseEffect: model,
      releaseEffect2d: text,
      releaseEffectScale: positive,
      effectMountPoint: text,
      performEffect: model,
      performEffectDelayTime: ms,
      hitEffect: model,
      attackSound: sound,
      attackSoundDelayTime: ms,
      latterSound: sound,
      latterSoundDelayTime: ms,
      hitSound: sound,
      effectSoundOfProp_start: sound,
      effectSoundOfProp_End: sound,
      skillAction: clip,
      skillActionTime: ms,
      playRate: positive,
      skillAction_Squat: clip,
      skillActionTime_Squat: ms,
      attackForwardTime: ms,
      operantTime: ms,
      operantTime_Squat: ms,
      // The victim forgets who struck it after 1500 ms.
      resultDelayTime: within(0, 1499),
      attackbackTime: ms,
      complementaryAction: clip,
      complementaryActionKeepTime: ms,
      advanceTiggerAnchorExcursionZ: number,
      advanceTiggerDistance: atLeast(0),
      preTriggerAngle: within(0, 180),
      buffObjectType: whole,
      tiggerAnchorExcursionZ: number,
      tiggerDistance: atLeast(0),
      tiggerAngle: within(0, 360),
      slideDistanceWhenOperant: atLeast(0),
      slideSpeed: speed,
      slideDeceleration: number,
      slideSpeedResetTime: atLeast(0),
      slideResetSpeed: speed,
      slideResetDeceleration: number,
      resetSlidieKeepTime: atLeast(0),
      slideSpeed_hit: speed,
      slideDeceleration_hit: number,
      slideSpeedResetTime_hit: atLeast(0),
      slideResetSpeed_hit: speed,
      slideResetDeceleration_hit: number,
      resetSlidieKeepTime_hit: atLeast(0),
      hitAction: clip,
      hitAction_boss: clip,
      hitAction_summoner: clip,
      hitAction_puppet: clip,
      hitActionInitTime: ms,
      hitAction_Squat: clip,
      bulletID: ids('bullet'),
      buffID: ids('buff'),
      effectID: ids('effect'),
      selfBuffID: ids('buff'),
    },
    // The tests stop at the first fault, so a row with a wrong reach shows its wrong times only
    // once the reach is mended.
    row: (skill) => {
      // The slide may be overreached by a twentieth: a slide of 4 allows a reach up to about 4.2,
      // so 4.1 passes and 4.3 does not. A skill that does not slide, with 0 here, has no such
      // bound.
      const { slideDistanceWhenOperant: slide, advanceTiggerDistance: reach } = skill
      // A bot casts only as far as it slides: with a longer reach it would stop and wait for ever.
      if (slide > 0 && reach > slide * 1.05)
        return [
          'advanceTiggerDistance',
          `must be within ${slide * 1.05}, the reach of its slide, is ${reach}`,
        ]
      // The three phases follow one another, so they add up: 300 before, a clip of 1200 and 500
      // after make 2000 ms. A sum of exactly 8000 is at fault already.
      const release = skill.attackForwardTime + skill.skillActionTime + skill.attackbackTime
      if (release >= 8000)
        return ['skillActionTime', `makes the release last ${release} ms; after 8000 it is broken off`]
      if (skill.operantTime > skill.skillActionTime)
        return ['operantTime', `is later than the clip's end, ${skill.skillActionTime}`]
    },
  },

  buff: {
    columns: {
      id: rowId,
      buffName: words,
      buffType: id('effectControl'),
      buffStateType: oneOf(0, 1, 2),
      buffDuration: atLeast(-1),
      buffIntervalTime: ms,
      buffDuration_millisecond: atLeast(-1),
      buffIntervalTime_millisecond: ms,
      buffWorkingAtFirstTime: flag,
      buffStartSound: sound,
      buffEndSound: sound,
      buffStartEffect: model,
      buffEndEffect: model,
      specialEffects: model,
      continueAction: clip,
      icon,
      isCollapseRemove: flag,
      createEffectID: ids('effect'),
      createSkillID: ids('skill'),
      createBulletID: ids('bullet'),
      createBuffID: ids('buff'),
      belongsToSkillID: idOrNone('skill'),
    },
    row: (buff, { tables }) => {
      // An interval of 0 means that the buff has no beats; its effects are then free, and the list
      // may be empty.
      if (buff.buffIntervalTime_millisecond === 0) return
      // Takes the value of the first effect alone. An empty list, or a first id that the effect
      // table lacks, leaves `damage` undefined, which the next test reports as a fault instead of
      // throwing.
      const [damage] = buff.createEffectID.map((effect) => tables.effect[effect]?.effectValue1)
      // -5 passes, 0 and 5 do not. A list or null is at fault here too, although the column rule
      // of `effectValue1` admits both.
      if (typeof damage !== 'number' || damage >= 0)
        return ['createEffectID', 'must begin with what the victim loses at each beat, below 0']
    },
  },

  effectControl: {
    columns: {
      id: listOf(whole, 1),
      desc: words,
      superposition: ids('effectControl'),
      replace: ids('effectControl'),
      highPriority: ids('effectControl'),
      lowPriority: ids('effectControl'),
    },
  },

  effect: {
    columns: {
      id: rowId,
      effectName: words,
      effectType: whole,
      effectSlaveType: id('effectControl'),
      interruptAchievement: whole,
      effectValueType: oneOf(1, 2),
      effectValue1: effectValue,
      effectValue2: effectValue,
      harmDefenseIntervention: oneOf(0, 1),
    },
  },

  bullet: {
    columns: {
      id: rowId,
      bulletName: words,
      bulletType: whole,
      bulletSpecialEffects: model,
      bulletForm: whole,
      bulletSizeX: atLeast(0),
      bulletSizeY: atLeast(0),
      bulletSizeZ: atLeast(0),
      bulletMountPointPos: triple,
      bulletMountPointSca: triple,
      bulletFanRadius: atLeast(0),
      bulletFanAngle: within(0, 360),
      bulletLifeTime: positive,
      bulletFlySpeed: speed,
      bulletGravity: number,
      ifHitRepeatly: flag,
      bulletTriggerType: whole,
      triggerIfDevastate: flag,
      bulletDelayWorkTime: ms,
      bulletTargetType: whole,
      warnRangeModelName: model,
      createBuffID: ids('buff'),
      createEffectID: ids('effect'),
      createBulletID: ids('bullet'),
    },
  },

  effect3D: { columns: { id: rowId, resName: model } },

  elementRelevant: {
    columns: {
      id: rowId,
      key_icon: icon,
      key_ef: model,
      fire_icon: icon,
      fire_ef: model,
      fire_slot: words,
      untie_ef: model,
      slot_model: must(model),
      slot_standby_ef: words,
      slot_activing_ef: words,
      slot_actived_ef: words,
    },
  },

  karma: {
    columns: { id: rowId, karmaPercent: within(0, 100), odds: share },
    table: (rows) => {
      const sum = rows.reduce((total, { odds }) => total + odds, 0)
      // Decimal fractions such as 0.1 and 0.2 do not add up exactly in floating point, so the sum
      // may miss by 1e-9. For the same reason the message rounds it to six places. An empty table
      // adds up to 0 and is at fault.
      if (Math.abs(sum - 0.995) > 1e-9)
        return ['all', 'odds', `must add up to 0.995, add up to ${Number(sum.toFixed(6))}`]
    },
  },
} satisfies RowRules<
  'skill' | 'buff' | 'effectControl' | 'effect' | 'bullet' | 'effect3D' | 'elementRelevant' | 'karma'
>
