import { MathUtils, Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { Vec3 } from '../../core/space/Vec3'
import { TrackEvent } from '../../data/channel/TrackEvent'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { GameMgr } from '../GameMgr'
import { CutScenes } from '../setup/CutScenes'
import { Doings } from './Doings'
import { GuideButtons } from './GuideButtons'
import { GuideEscape } from './GuideEscape'
import type { GuidePattern } from './GuidePattern'
import { GuideReach } from './GuideReach'
import { GuideSigns, NO_SIGNS } from './GuideSigns'
import { GUIDE_STEPS, type GuideStep } from './guideSteps'

/** Leads the player through the first match, one step after the other. */
export class GuideCourse {
  step = GUIDE_STEPS[0] as GuideStep
  doings = new Doings()
  readonly reach: GuideReach
  readonly wayOut: GuideEscape
  readonly scenes: CutScenes
  private readonly signs = new GuideSigns()
  /** Told when the player has done the step; null while he is shown something. */
  private onDone: (() => void) | null = null

  constructor(
    private readonly mode: GuidePattern,
    private readonly player: RoleEntity,
  ) {
    this.scenes = new CutScenes(mode)
    this.reach = new GuideReach(player)
    const buttons = new GuideButtons(player, this.reach)
    buttons.bind()
    this.wayOut = new GuideEscape(buttons)
  }

  /** To the portal. */
  async run(): Promise<void> {
    engine.timer.frameLoop(1, this.scenes, () => this.update())
    for (const step of GUIDE_STEPS) {
      this.step = step
      this.doings.end()
      this.doings = new Doings()
      step.begin?.(this)
      await new Promise<void>((resolve) => {
        this.onDone = resolve
      })
      this.onDone = null
      if (step.code) TrackEvent.onceTrackEvent(step.code)
      if (!step.after) continue
      // His thumb keeps the joystick, unless he is shown something.
      this.update()
      await step.after(this)
    }
  }

  /** Wherever he is. */
  end(): void {
    engine.owners.clear(this.scenes)
    this.doings.end()
    this.wayOut.end()
    this.signs.show(NO_SIGNS)
  }

  /** All that the player sees and may do follows from how things stand now. */
  private update(): void {
    const { step, onDone } = this
    this.doings.update()
    this.reach.update()
    step.update?.(this)
    const isFree = onDone !== null && !step.isHeld && !this.reach.isBusy && !this.wayOut.isCaught
    this.mode.setControls(isFree)
    this.signs.show(isFree ? step.signs(this) : NO_SIGNS)
    if (step.isOver(this)) onDone?.()
  }

  /** He turns to where his way leads, and the view with him, as far as houses leave him in it. */
  lookAlong(place: Vector3): void {
    const { sp, stateSystem } = this.player
    const path = NavMeshMgr.instance.findPath(true, sp.position, place)
    const corner = path.pathPoints.find((point) => point.distanceTo(sp.position) > AHEAD) ?? place
    const way = corner.clone().sub(sp.position).setY(0).normalize()
    stateSystem.AiPickPropRotationEuler(corner)
    path.recover()
    this.turnView(way, [0, ...ASIDE])
  }

  /** The view turns until he does not hide what he stands before. */
  lookPast(place: Vector3): void {
    const way = place.clone().sub(this.player.sp.position).setY(0).normalize()
    this.turnView(way, PAST)
  }

  private turnView(way: Vector3, turns: readonly number[]): void {
    const { cameraScript } = GameMgr.instance.mapMgr
    const { position } = this.player.sp
    const views = turns.map((degrees) => way.clone().applyAxisAngle(Vec3.UP, MathUtils.degToRad(degrees)))
    const { x, z } =
      views.find((view) => isOpen(position, view, cameraScript.radius)) ?? (views[0] as Vector3)
    cameraScript.setCameraRotaion(false, -MathUtils.radToDeg(Math.atan2(-x, -z)))
  }
}

/** A corner that is nearer says little of the way. */
const AHEAD = 3
/** Degrees by which the view may miss his way, the least first. */
const ASIDE = [12, -12, 24, -24, 36, -36, 48, -48]
const PAST = [40, -40, 60, -60]
/** Between camera and figure nothing may be nearer to the middle of the view. */
const MARGIN = 0.8
const CHEST = 1

function isOpen(feet: Vector3, view: Vector3, distance: number): boolean {
  const aside = new Vector3(view.z, 0, -view.x)
  const { AllWall, CameraBlockGroup } = CollisionGroup
  return [0, -MARGIN, MARGIN].every((margin) => {
    const figure = feet.clone().addScaledVector(aside, margin)
    figure.y += CHEST
    const camera = figure.clone().addScaledVector(view, -distance)
    return !RayCastMgr.instance.rayCastFromTo(figure, camera, AllWall, CameraBlockGroup).succeeded
  })
}
