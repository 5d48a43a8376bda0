/** What a node answers to a tick. */
export enum BTStatus {
  Running = 0,
  Success = 1,
  Fail = 2,
}

export enum BTActionStatus {
  /** Not entered, or over. */
  Ready = 0,
  Running = 1,
}

/** How a group of conditions counts. */
export enum BTLogic {
  And = 0,
  Or = 1,
}

export enum NullCheckType {
  NotNull = 0,
  IsNull = 1,
}

export enum NumCheckType {
  LessThan = 0,
  GreaterThan = 1,
  EqualTo = 2,
}
