import type { Ids, Quad, Row, Triple } from './columns'

export interface SceneCfg extends Row {
  sceneName: string
  resourceName: string
  /** The table that holds the map's boxes. */
  boxInfo: 'boxInfo_100' | 'boxInfo_101'

  // Groups of `scenesInfo`; empty when the map has none of that kind.
  obstaclePointKey: string
  hidePointKey: string
  treasureBoxPointKey: string
  gashaponMachineKey: string
  propBoxPointKey: string
  gatePointKey: string
  machinePointKey: string
  aiRolePlace: string
  escapeDoor: string
  patrolPointSmallKey: readonly string[]
  patrolPointBossKey: readonly string[]

  roleInitCameraRtParam: readonly number[]
  bossInitCameraPosition: Triple
  bossInitCameraRotation: Triple | Quad
  entranceInitCameraPosition: Triple
  entranceInitCameraRotation: Triple | Quad

  sceneLight: string
  navMesh: string
  navMeshWall: string
  camerawall: string
  scenePaint: string
  scenarioID: number

  hideModelLoadingImg: string
  manhuntModelLoadingImg: string
  smallMapImg: string
  /** The map's story. */
  mapText: string
}

/** A place and the way it looks. */
export interface Placement {
  position: Triple
  rotation: Quad
}

export interface PointArea extends Placement {
  radius: number
}

/** A step of a patrol; `nextPoint` counts from 1. */
export interface PathPoint {
  position: Triple
  nextPoint: readonly number[]
}

/** Where a ghost is born. */
export interface BornPoint extends Placement {
  /** Where a film shows it to the player before: there the film's camera has a street before it. */
  entrance?: Placement
}

export interface PatrolInfo {
  BornPoint: readonly BornPoint[]
  PathPoint: readonly PathPoint[]
}

export interface GateInfo extends Placement {
  Range: PointArea
  PathFace: PointArea
  OutSide: Placement
  InSide: Placement
}

export interface EscapeDoorInfo {
  Door: Placement & { Range: PointArea }
}

export type PointInfo =
  | PointArea
  | PatrolInfo
  | EscapeDoorInfo
  | { readonly [name: string]: Placement }
  | { readonly [name: string]: GateInfo }

/** Groups of points by name; the name's first digit tells the map: 0 guide, 1 town. */
export type ScenesInfo = { readonly [group: string]: PointInfo }

/** Where a box can stand; the box's own model has its placement under its name. */
export type BoxSpot = Placement & { readonly [model: string]: unknown }
/** Area → groups → spots. */
export type BoxInfo = { readonly [area: string]: readonly (readonly BoxSpot[])[] }

export interface BoxCreateCfg extends Row {
  /** Class of the area, 1 to 4. */
  spreadNumber: number
  spreadSelectWeight: number
  groupNum: number
  /** The door that closes the area, 0 for none. */
  gatePathID: number
  selectNum_novice: number
}

/** How many of the chosen areas get one, two or three spots. */
export interface BoxCreateControlCfg {
  areaNum_1: number
  areaNum_2: number
  areaNum_3: number
}

/** What a box may hold: four lists, one place for each possible content. */
export interface BoxPoolCfg extends Row {
  numType: Ids
  /** Weights. */
  value: Ids
  /** The share that each pick leaves of a weight. */
  cutWerightPercentPerctPerGain: Ids
  /** −1: nothing. */
  propsID: Ids
}

export interface GatePathCfg extends Row {
  type: number
  name: string
  gateModel: string
  breakTime_basic: number
}
