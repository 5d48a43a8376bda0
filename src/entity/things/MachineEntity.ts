import type { Object3D } from 'three'
import type { MatKind } from '../../core/MatCache'
import type { ElementType } from '../../core/names/MatchEnums'
import { Util3D } from '../../core/space/Util3D'
import { CfgMgr } from '../../data/tables/CfgMgr'
import type { Placement } from '../../data/tables/maps'
import { MState } from '../memory/MState'
import { skinOf, wearLook } from '../role/looks'
import { MapObject } from './MapObject'
import { MachineState, MStateType, SelectState } from './MapObjectState'
import { recoverNode } from './recoverNode'

/** Render layers that a camera draws, and that none does. */
const SHOWN_LAYER = 0
const HIDDEN_LAYER = 30

/** Which effect a pedestal shows. */
export enum MachineEffect {
  None = 0,
  /** The jewel goes in. */
  Activating = 1,
  Activated = 2,
  /** All pedestals are lit. */
  End = 3,
}

/** One of the five lotus pedestals. It burns once it holds its jewels. */
export class MachineEntity extends MapObject {
  readonly record: MState<MachineEntity>
  state = MachineState.StandBy
  /** Jewels in it, and how many it takes to light it. */
  submittedGems = 0
  readonly gatherGemNumber = 1
  /** Nobody has found it yet. */
  isHide = true
  /** Who is nearer works at it. */
  readonly radius = CfgMgr.instance.getGlobalCfg().distance_array.value
  /** Squared distance from which it can be used. */
  readonly radiusSqua = CfgMgr.instance.getGlobalCfg().appearDistance_array.value ** 2

  constructor(
    readonly elementType: ElementType,
    point: Placement,
  ) {
    super(point)
    this.record = new MState(this, MStateType.Machine, this._index, SelectState.NotDetected)
  }

  get _index(): number {
    return this.elementType - 1
  }

  /** `keepModel` leaves the model shown or hidden as it is, but for the end effect. */
  setEffectActive(show: boolean, effect = MachineEffect.None, keepModel = false): void {
    const { sp } = this
    if (!sp) return
    if (!show || !keepModel || effect === MachineEffect.End) sp.visible = show
    if (show && effect === MachineEffect.None) return
    const cfg = CfgMgr.instance.getElementRelevantCfgByID(100 + this.elementType)
    const names = [cfg.slot_activing_ef, cfg.slot_actived_ef, `ef_lotuspod_end_0${this.elementType}`]
    names.forEach((name, i) => {
      const node = Util3D.getChildByName(sp, name)
      if (node) node.visible = show && effect === i + 1
    })
  }

  /** Whether cameras see the model, whatever is shown of it. */
  setMachineActive(active: boolean): void {
    if (!this.sp) return
    const layer = active ? SHOWN_LAYER : HIDDEN_LAYER
    this.sp.layers.set(layer)
    this.SetChildLayer(this.sp, layer)
  }

  SetChildLayer(node: Object3D, layer: number): void {
    for (const child of node.children) {
      child.layers.set(layer)
      this.SetChildLayer(child, layer)
    }
  }

  changeMat(kind: MatKind): void {
    if (this.sp) wearLook(skinOf(this.sp), this.sp.name, kind)
  }

  override recover(): void {
    this.setEffectActive(false)
    this.setMachineActive(true)
    if (this.sp) recoverNode(this.sp)
    this.submittedGems = 0
    this.state = MachineState.StandBy
    super.recover()
  }
}
