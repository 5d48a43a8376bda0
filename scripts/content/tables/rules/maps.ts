/*
 * Says what the rows for scenes, areas of boxes, pools of boxes and paths of gates must hold.
 * Beyond the single columns, an area must agree with the groups that `boxInfo_101` lists for it,
 * and the lists of a pool must match in length and name things that exist.
 */
import {
  atLeast,
  idOrNone,
  listOf,
  must,
  number,
  oneOf,
  pair,
  points,
  positive,
  share,
  text,
  triple,
  whole,
  within,
  words,
} from '../Rule'
import { icon, model, rowId } from './columns'
import type { GroupRules, RowRules } from './TableRules'

export const maps = {
  scene: {
    columns: {
      id: rowId,
      sceneName: words,
      resourceName: must(model),
      boxInfo: oneOf('boxInfo_100', 'boxInfo_101'),
      obstaclePointKey: points,
      hidePointKey: points,
      treasureBoxPointKey: points,
      gashaponMachineKey: points,
      propBoxPointKey: points,
      gatePointKey: points,
      machinePointKey: points,
      aiRolePlace: points,
      escapeDoor: points,
      patrolPointSmallKey: listOf(points),
      patrolPointBossKey: listOf(points, 1),
      roleInitCameraRtParam: pair(number),
      bossInitCameraPosition: triple,
      bossInitCameraRotation: triple,
      entranceInitCameraPosition: triple,
      entranceInitCameraRotation: triple,
      sceneLight: model,
      navMesh: must(model),
      navMeshWall: must(model),
      camerawall: model,
      scenePaint: text,
      scenarioID: whole,
      hideModelLoadingImg: icon,
      manhuntModelLoadingImg: icon,
      smallMapImg: must(icon),
      mapText: words,
    },
  },

  boxCreate: {
    columns: {
      id: rowId,
      spreadNumber: within(1, 4),
      spreadSelectWeight: positive,
      groupNum: atLeast(1),
      gatePathID: idOrNone('gatePath'),
      selectNum_novice: atLeast(0),
    },
    row: ({ id, groupNum }, { tables }) => {
      // An area that `boxInfo_101` lacks counts as 0 groups. As `groupNum` is at least 1, that
      // ends as a fault and not as an exception.
      const groups = tables.boxInfo_101[id]?.length ?? 0
      if (groups !== groupNum)
        return ['groupNum', `says ${groupNum}; boxInfo_101 has ${groups} groups in this area`]
    },
  },

  boxPool: {
    columns: {
      id: rowId,
      numType: listOf(whole, 1),
      value: listOf(positive, 1),
      cutWerightPercentPerctPerGain: listOf(share, 1),
      propsID: listOf(whole, 1),
    },
    row: ({ numType, value, cutWerightPercentPerctPerGain: cut, propsID }, { tables }) => {
      // The lists are read side by side: the entry at one place of each belongs to the `propsID`
      // at the same place. With three `propsID` and two values, `value` is at fault. The keys here
      // are the real column names, because the message repeats them.
      for (const [column, list] of Object.entries({ numType, value, cutWerightPercentPerctPerGain: cut })) {
        if (list.length !== propsID.length)
          return [column, `must hold ${propsID.length}, one for each propsID, holds ${list.length}`]
      }
      // -1 may stand in the list without a row in either table; other ids need one in `prop` or in
      // `elementRelevant`.
      const unknown = propsID.find(
        (prop) => prop !== -1 && !tables.prop[prop] && !tables.elementRelevant[prop],
      )
      if (unknown) return ['propsID', `names ${unknown}, which is neither a prop nor a lotus`]
    },
  },

  gatePath: { columns: { id: rowId, type: whole, name: words, gateModel: words, breakTime_basic: positive } },
} satisfies RowRules<'scene' | 'boxCreate' | 'boxPool' | 'gatePath'>

export const mapsInGroups = {
  boxCreateConctrol: { columns: { areaNum_1: atLeast(0), areaNum_2: atLeast(0), areaNum_3: atLeast(0) } },
} satisfies GroupRules<'boxCreateConctrol'>
