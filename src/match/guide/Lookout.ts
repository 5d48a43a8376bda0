import { MathUtils, Vector3 } from 'three'
import { CollisionGroup } from '../../core/names/CollisionGroup'
import { Vec3 } from '../../core/space/Vec3'
import { engine } from '../../engine/engine'
import type { RoleEntity } from '../../entity/role/RoleEntity'
import { NavMeshMgr } from '../../ground/NavMeshMgr'
import { RayCastMgr } from '../../ground/RayCastMgr'
import { GameMgr } from '../GameMgr'
import { placesBetween } from './FootTrail'

/** A corner that is nearer says little of the way. */
const AHEAD = 3
/** Degrees by which the view may miss what it is to show, the least first. */
const ASIDE = [0, 8, -8, 16, -16, 24, -24, 32, -32, 40, -40, 50, -50, 60, -60]
const PAST = [40, -40, 60, -60]
/** So many footprints are enough to see where they lead; the nearest ones count. */
const ENOUGH = 5
const NEAREST = 12

/** His figure hides what is so near to the middle of the picture, in units where he stands. */
const FIGURE = 0.5
/** What lies at the picture's rim is easily missed... */
const RIM = 0.9
/** ...and what shows only in part: so much to each side of it is free too. */
const CLEAR = 0.5
/** Between camera and figure nothing may be nearer to the middle of the view. */
const MARGIN = 0.8
const CHEST = 1
/** With the back to a wall it stands so near, and looks through that. */
const CLOSEST = 1.4
/** What no room at all behind him would cost a view, in things seen. */
const NARROW = 5

/** Turns the player's view to what he is to see, which houses and his own figure may hide. */
export class Lookout {
  constructor(private readonly player: RoleEntity) {}

  private get feet(): Vector3 {
    return this.player.sp.position
  }

  /** He turns to where his way leads, and sees the footprints there. */
  along(place: Vector3): void {
    const path = NavMeshMgr.instance.findPath(true, this.feet, place)
    const corner = path.pathPoints.find((point) => point.distanceTo(this.feet) > AHEAD) ?? place
    this.player.stateSystem.AiPickPropRotationEuler(corner)
    path.recover()
    const steps = placesBetween(this.feet, place).slice(0, NEAREST)
    const way = this.wayTo(steps[ENOUGH - 1] ?? place)
    this.turn(way, ASIDE, (view, room) => Math.min(ENOUGH, this.countSeen(steps, view, room)))
  }

  /** He sees somebody come, from afar until he is there: no view from within a house is sure to show that. */
  toward(comer: Vector3): void {
    const { distance } = GameMgr.instance.mapMgr.cameraScript
    const places = placesBetween(this.feet, comer)
    this.turn(this.wayTo(comer), ASIDE, (view, room) =>
      room < distance ? 0 : this.countSeen(places, view, room),
    )
  }

  /** He does not hide what he stands before. */
  past(place: Vector3): void {
    this.turn(this.wayTo(place), PAST, () => 0)
  }

  private wayTo(place: Vector3): Vector3 {
    return place.clone().sub(this.feet).setY(0).normalize()
  }

  /** To the best view, of equal ones to the first. */
  private turn(way: Vector3, turns: readonly number[], worth: (view: Vector3, room: number) => number): void {
    const { cameraScript } = GameMgr.instance.mapMgr
    let best = way
    let most = Number.NEGATIVE_INFINITY
    for (const degrees of turns) {
      const view = way.clone().applyAxisAngle(Vec3.UP, MathUtils.degToRad(degrees))
      const room = this.roomBehind(view)
      const value = worth(view, room) - NARROW * (1 - room / cameraScript.distance)
      if (value > most) [best, most] = [view, value]
    }
    cameraScript.setCameraRotaion(false, -MathUtils.radToDeg(Math.atan2(-best.x, -best.z)))
  }

  /** How far the camera can stand behind him. */
  private roomBehind(view: Vector3): number {
    const { distance } = GameMgr.instance.mapMgr.cameraScript
    const aside = new Vector3(view.z, 0, -view.x)
    const rooms = [0, -MARGIN, MARGIN].map((margin) => {
      const figure = this.feet.clone().addScaledVector(aside, margin)
      figure.y += CHEST
      const wall = castTo(figure, figure.clone().addScaledVector(view, -distance))
      return wall.succeeded ? wall.point.distanceTo(figure) : distance
    })
    return Math.max(CLOSEST, Math.min(...rooms))
  }

  /** How many places on the ground show beside his figure. */
  private countSeen(places: readonly Vector3[], view: Vector3, room: number): number {
    const { camera, cameraScript } = GameMgr.instance.mapMgr
    const { width, height } = engine.stage
    const rim = (RIM * Math.tan(MathUtils.degToRad(camera.fov / 2)) * width) / height
    const pitch = MathUtils.degToRad(cameraScript.cameraRtX)
    const distance = room * Math.cos(pitch)
    const eye = this.feet.clone().addScaledVector(view, -distance)
    eye.y += cameraScript.height + room * Math.sin(pitch)
    const beside = new Vector3(view.z, 0, -view.x).multiplyScalar(CLEAR)
    return places.filter((place) => {
      const { x, z } = place.clone().sub(eye)
      const ahead = x * view.x + z * view.z
      const aside = Math.abs(x * view.z - z * view.x) / ahead
      if (ahead < distance || aside > rim || aside * distance < FIGURE) return false
      return [1, -1].every((side) => !castTo(eye, place.clone().addScaledVector(beside, side)).succeeded)
    }).length
  }
}

function castTo(from: Vector3, to: Vector3) {
  const { AllWall, CameraBlockGroup } = CollisionGroup
  return RayCastMgr.instance.rayCastFromTo(from, to, AllWall, CameraBlockGroup)
}
