/*
 * Holds the rules for goods, props, levels, mastery, account scores and grades, and for the
 * welfare groups. Goods are the centre: a piece of goods of certain kinds needs a row with the
 * same id in the table of its kind, and a prop in turn needs its row in goods. Sections of scores
 * come in two sorts: levels and mastery begin where the one before ends, while grades begin one
 * above it.
 */
import { GoodsIconDir } from '../../../../src/core/names/ResDir'
import { GOODS_DIRS } from '../../../../src/data/tables/CfgMgr'
import { GoodType } from '../../../../src/data/tables/goods'
import type { TableName } from '../../../../src/data/tables/Tables'
import {
  atLeast,
  type Columns,
  file,
  flag,
  id,
  idAsText,
  idOrNone,
  ids,
  listOf,
  must,
  number,
  oneOf,
  positive,
  range,
  text,
  whole,
  within,
  words,
} from '../Rule'
import { goodsIcon, icon, model, rowId } from './columns'
import type { GroupRules, RowRules } from './TableRules'

/** From 0 on, each range begins where the one before it ended. */
const contiguous =
  (first: number) => (rows: readonly { id: number; scoreSection: readonly [number, number] }[]) => {
    // `first` is where the first section must begin, 0 for levels and 1 for mastery. From 0 on,
    // [0, 100] and [100, 250] pass, but [0, 100] and [120, 250] are at fault in the second row.
    // The rows are not sorted here, so their order counts.
    let end = first
    for (const { id, scoreSection } of rows) {
      if (scoreSection[0] !== end)
        return [id, 'scoreSection', `must begin at ${end}, where the one before ends`] as const
      // A section like [100, 100] fails as well, so `end` grows with each row.
      if (scoreSection[1] <= end) return [id, 'scoreSection', 'must rise'] as const
      end = scoreSection[1]
    }
  }

/**
 * A row says its section twice, as a pair and as two single columns, and both must agree: [100,
 * 250] needs 100 in `scoreSectionA` and 250 in `scoreSectionB`.
 */
const sameSection = (row: {
  scoreSection: readonly [number, number]
  scoreSectionA: number
  scoreSectionB: number
}) =>
  row.scoreSectionA !== row.scoreSection[0]
    ? (['scoreSectionA', `must be the begin of scoreSection, ${row.scoreSection[0]}`] as const)
    : row.scoreSectionB !== row.scoreSection[1]
      ? (['scoreSectionB', `must be the end of scoreSection, ${row.scoreSection[1]}`] as const)
      : undefined

/**
 * Which table `param_1` points into, by `releaseContentType`. The type 0 has no entry, so its
 * `param_1` is not looked up.
 */
const UNLOCKS: Record<number, TableName> = { 1: 'mode', 2: 'scene', 3: 'role', 5: 'prop' }

export const goods = {
  goods: {
    columns: {
      id: rowId,
      goodsName: words,
      goodsLogicName: words,
      goodType: oneOf(...Object.values(GoodType)),
      quality: within(1, 5),
      peripheryIcon: must(file((row) => GOODS_DIRS[row.goodType as number] ?? GoodsIconDir)),
      initSkin: idOrNone('skinRole', 'skinMonster'),
      repeatGainDecomposeToId: ids('goods'),
      diamondPrice: atLeast(0),
      coinPrice: atLeast(0),
      chipPrice: atLeast(0),
      backpackSort: atLeast(0),
      orderInBackpack: atLeast(1),
      upperStackingLimit: atLeast(1),
      ifSell: flag,
      recycleGain: atLeast(0),
      jumpToUI: text,
      ifLimit: flag,
      gainWayTagText: text,
      gainWay: atLeast(0),
      gainWayText: text,
      gainPathway: listOf(words),
      probationCardId: ids('probation'),
      goodsDescription: text,
    },
    row: ({ id, goodType, probationCardId, repeatGainDecomposeToId }, { tables }) => {
      // Goods of these kinds share their id with a row of the table named here. Other kinds find
      // no entry and need no such partner.
      const tablesOf: Record<number, TableName> = {
        [GoodType.roleSkin]: 'skinRole',
        [GoodType.ghostSkin]: 'skinMonster',
        [GoodType.roleChip]: 'skinChips',
        [GoodType.ghostChip]: 'skinChips',
        [GoodType.element]: 'elementRelevant',
        [GoodType.instrument]: 'prop',
        [GoodType.trialCard]: 'probation',
      }
      const table = tablesOf[goodType]
      if (table && !(tables[table] as Columns)[id])
        return ['id', `is of a kind whose ids stand in ${table}, which lacks ${id}`]
      if (goodType !== GoodType.roleSkin && goodType !== GoodType.ghostSkin) return
      // Skin 101 needs 101 * 1000 + 1 = 101001 as its first card. The rule of `probation` goes the
      // other way, from the card's id back to the skin, so the two must change together. An empty
      // list fails too, as its first element is undefined.
      if (probationCardId[0] !== id * 1000 + 1)
        return ['probationCardId', `must begin with ${id * 1000 + 1}, the card of this skin`]
      if (repeatGainDecomposeToId.length === 0)
        return ['repeatGainDecomposeToId', 'must say what a second one turns into']
    },
  },

  prop: {
    columns: {
      id: rowId,
      type: oneOf(1, 2),
      propGameingNum: positive,
      propIcon: must(icon),
      model: must(model),
      skillID: id('skill'),
      skillID_2: idOrNone('skill'),
      skillID_3: idOrNone('skill'),
      matchProfessionType: atLeast(0),
      matchProfession: words,
      quality: within(1, 5),
      qualityText: words,
      talentType: within(1, 6),
      addTalentPoints: atLeast(0),
      description: words,
    },
    // The way back from the test in `goods`, which looks for the prop of each instrument: here
    // each prop must have its goods.
    row: ({ id }, { tables }) =>
      tables.goods[id] ? undefined : ['id', 'has no row in goods, so nobody can own it'],
  },

  numMatchIcon: {
    columns: {
      id: id('goods'),
      numMatchIcon: {
        check: (value, content, row) => {
          if (!Array.isArray(value) || value.length === 0) return 'must be a list of [threshold, icon]'
          // Each entry is compared with the one before, so the thresholds 100, 10, 0 pass, while
          // 10, 100, 0 and 10, 10, 0 do not.
          for (const [i, [threshold, picture]] of value.entries()) {
            if (i > 0 && threshold >= value[i - 1][0]) return 'must fall from the highest threshold down'
            const fault = goodsIcon.check(picture, content, row)
            if (fault) return fault
          }
          // The last entry takes whatever the higher thresholds leave, so each number from 0 up
          // finds an icon. The list has at least one entry here, as an empty one was turned away
          // above.
          if (value.at(-1)[0] !== 0) return 'must end with the threshold 0'
        },
      },
    },
  },

  idReplace: { columns: { id: rowId, newId: idAsText('prop') } },

  playerLevel: {
    columns: {
      id: rowId,
      scoreSection: range(atLeast(0)),
      scoreSectionA: whole,
      scoreSectionB: whole,
      intervalSpan: positive,
      awardGoodId: id('goods'),
      awardGoodNum: positive,
      awardGoodId2: id('goods'),
      awardGoodNum2: positive,
      releaseContentType: oneOf(0, 1, 2, 3, 5),
      TypeDesc: text,
      param_1: whole,
      icon: text,
    },
    row: (level, { tables }) => {
      const span = level.scoreSection[1] - level.scoreSection[0]
      // A section [100, 250] needs an `intervalSpan` of 150.
      if (level.intervalSpan !== span) return ['intervalSpan', `must be ${span}, the length of scoreSection`]
      const table = UNLOCKS[level.releaseContentType]
      // With type 3 and a `param_1` of 7, for example, the role table must have a row 7.
      if (table && !(tables[table] as Columns)[level.param_1])
        return ['param_1', `names ${level.param_1}, which ${table} lacks`]
      return sameSection(level)
    },
    table: (rows) => {
      // Each id must equal its place, counted from 0. With the ids 0, 1 and 3, the third row
      // stands at place 2, so level 2 is reported as missing. Only levels without a gap have their
      // sections compared.
      const gap = rows.findIndex(({ id }, i) => id !== i)
      if (gap >= 0) return [gap, 'id', 'is missing: levels are counted without a gap']
      return contiguous(0)(rows)
    },
  },

  mastery: {
    columns: {
      id: rowId,
      leveTitle: words,
      leveIcon: icon,
      scoreSection: range(atLeast(0)),
      scoreSectionA: whole,
      scoreSectionB: whole,
    },
    row: sameSection,
    table: contiguous(1),
  },

  accountScore: {
    columns: {
      id: rowId,
      badgeIcon: must(icon),
      badgeText: words,
      countType: whole,
      scoreTopLimit: positive,
      weightMultiplier: positive,
      coefficient_1: number,
      coefficient_2: number,
      coefficient_3: number,
      coefficient_4: number,
      coefficient_5: number,
      coefficient_6: number,
    },
  },

  accountGrade: {
    columns: {
      id: rowId,
      model: oneOf(1, 2),
      outcome: flag,
      scoreSection: range(atLeast(0)),
      gradeIcon: must(icon),
      deturMastery: atLeast(0),
      deturCoins: atLeast(0),
      extraRewardId: idOrNone('goods'),
      extraRewardNum: atLeast(0),
    },
    // Who won and who lost, on either side, gets a grade for any score.
    table: (rows) => {
      // Each of the four pairs of side and outcome is tested alone, since their sections cover the
      // same scores again.
      for (const side of [1, 2]) {
        for (const outcome of [true, false]) {
          const own = rows.filter((row) => row.model === side && row.outcome === outcome)
          // `filter` has made a new array, so sorting it leaves the caller's rows in their order.
          own.sort((a, b) => a.scoreSection[0] - b.scoreSection[0])
          let next = 0
          for (const { id, scoreSection } of own) {
            if (scoreSection[0] !== next)
              return [id, 'scoreSection', `must begin at ${next}, or a score has no grade or two`]
            // Both ends belong to a section: after [0, 99] the next must begin at 100. Beginning
            // at 99 would give that score two grades, and beginning at 101 would leave 100 without
            // one.
            next = scoreSection[1] + 1
          }
          // `next` is still 0 only where no row was found, because a section that ends at 0 or
          // above raises it to 1 at least.
          if (next === 0)
            return ['all', 'outcome', `has no grade for side ${side}, ${outcome ? 'won' : 'lost'}`]
        }
      }
    },
  },
} satisfies RowRules<
  | 'goods'
  | 'prop'
  | 'numMatchIcon'
  | 'idReplace'
  | 'playerLevel'
  | 'mastery'
  | 'accountScore'
  | 'accountGrade'
>

export const goodsInGroups = {
  welfare: {
    columns: {
      order: atLeast(1),
      showIcon: must(goodsIcon),
      tagText: text,
      goodId: id('goods'),
      showText: words,
      goodNum: positive,
      buyConsumeId: idOrNone('goods'),
      buyConsumeNum: positive,
    },
  },
} satisfies GroupRules<'welfare'>
