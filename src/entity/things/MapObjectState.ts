/** Whether somebody may choose a thing on the map. */
export enum SelectState {
  CanSelect = 0,
  SomeOneControl = 1,
  NonSelect = 2,
  NotDetected = 3,
}

/** What kind of thing an `MState` tells of. */
export enum MStateType {
  TreasureBox = 1,
  Machine = 3,
  Portal = 4,
  CanConDoor = 5,
}

export enum MachineState {
  /** Waits for its jewel. */
  StandBy = 0,
  /** Lit. */
  triggered = 1,
}

export enum TreasureBoxState {
  StandBy = 0,
  Open = 1,
  Opened = 2,
}

export enum CheckPointState {
  Close = 0,
  Open = 1,
}

export enum DoorState {
  close = 0,
  open = 1,
  destroy = 2,
}
