import { slotsCondition } from '../framework/SlotsCondition'

// Orders that humans and ghosts carry out: the thing stands on the blackboard, and whether the role is there.

export const TreasureOrderCondition = slotsCondition({ TargetTreasure: true, ArriveAtTargetTreasure: false })
export const AtTreasureCondition = slotsCondition({ TargetTreasure: true, ArriveAtTargetTreasure: true })
export const DoorOrderCondition = slotsCondition({ TargetcanConDoor: true })
