/*
 * Turns the effects of a scene into sprites, anew for each frame. `drawEffects` keeps one layer
 * per scene, and the layer keeps a `Show` for each effect in sight: when it began, its seed, its
 * last matrix and, if needed, its recent places. A sprite has no state of its own: its place, size
 * and colour follow from its index, its age and numbers hashed from the seed. A show that drops
 * out of sight moves to `leaving` and is drawn until its afterglow is over. The vectors and
 * `chance` at the top are shared scratch, so the order of calls matters.
 */
import { type Camera, Color, Matrix4, type Object3D, type Scene, Vector3, Vector4 } from 'three'
import { engine } from '../engine'
import { TICK_MS } from '../GameTimer'
import type { Effect } from '../scene/Effect'
import { MOST_NOTES, type Part, type PartSet, partsOf, type Trail } from './effectParts'
import { SpriteBatch } from './SpriteBatch'

/** Sprites toward the eye are drawn nearer by this share of their size. */
const NEARER = 0.4
const FLAT_NEARER = 0.05

/** Sprites fade within this time when their effect is taken away. */
const AFTERGLOW_MS = 500

const layers = new WeakMap<Scene, EffectLayer>()

/** Puts the sprites of all effects in a scene where they belong, just before it is drawn. */
export function drawEffects(scene: Scene, camera: Camera, blend: number): void {
  let layer = layers.get(scene)
  if (!layer) {
    layer = new EffectLayer(scene)
    layers.set(scene, layer)
  }
  // Nodes are drawn between two ticks, and the effects' clock has to match: `blend` 1 is the
  // current tick, 0 the one before it.
  layer.update(camera, engine.timer.now - (1 - blend) * TICK_MS)
}

/** An effect from where it is first seen to its last sprite, which may outlive it. */
class Show {
  readonly matrix = new Matrix4()
  /** Where the node was, the newest place first. */
  readonly notes: Vector3[] = []
  /**
   * Endlessly long ago, so the first visit takes a note at once.
   */
  noted = Number.NEGATIVE_INFINITY
  /** The last frame in which the node was shown. */
  frame = 0
  /**
   * While this is infinite the show is live: no sprite is born too late, and the afterglow factor
   * stays at 1.
   */
  endedAt = Number.POSITIVE_INFINITY

  readonly since: number
  readonly set: PartSet

  constructor(
    readonly effect: Effect,
    readonly begunAt: number,
    readonly seed: number,
  ) {
    // A copy, because the effect's own value may change. `visit` compares the two to notice a
    // restart.
    this.since = effect.since
    this.set = partsOf(effect.parts)
  }
}

const middle = new Vector3()
const ahead = new Vector3()
const across = new Vector3()
const along = new Vector3()
const right = new Vector3()
const up = new Vector3()
const eye = new Vector3()
const color = new Color()
/** Of the sprite at hand: four numbers from 0 to 1. */
const chance = new Vector4()

class EffectLayer {
  private readonly batch = new SpriteBatch()
  private readonly shows = new Map<Effect, Show>()
  /** Their nodes are gone. */
  private leaving: Show[] = []
  private frame = 0
  private seeds = 0
  private now = 0

  constructor(private readonly scene: Scene) {
    scene.add(this.batch.mesh)
  }

  update(camera: Camera, now: number): void {
    this.frame++
    this.now = now
    // `ahead` just takes up the third axis, which is not used; it is overwritten later.
    camera.matrixWorld.extractBasis(right, up, ahead)
    eye.setFromMatrixPosition(camera.matrixWorld)
    for (const effect of engine.scenes.effects) if (this.isShown(effect.node)) this.visit(effect)

    const { batch, shows } = this
    batch.begin(this.scene)
    // `leave` deletes from the map during this loop, which a `Map` allows for the entry at hand.
    // What leaves here is still drawn in this frame, by the loop over `leaving`.
    for (const show of shows.values()) {
      if (show.frame !== this.frame) this.leave(show)
      else this.write(show)
    }
    if (this.leaving.length > 0) {
      this.leaving = this.leaving.filter((show) => now - show.endedAt < AFTERGLOW_MS)
      for (const show of this.leaving) this.write(show)
    }
    batch.end()
  }

  private isShown(node: Object3D): boolean {
    // Climbs until a hidden node or the top. A hidden ancestor ends the climb with `visible`
    // false, and a node in another scene or in none ends at a different top.
    let top = node
    while (top.visible && top.parent) top = top.parent
    return top === this.scene && top.visible
  }

  private visit(effect: Effect): void {
    const { node } = effect
    let show = this.shows.get(effect)
    // The effect was started again: the old sprites fade out while a new show begins with age 0
    // and a new seed.
    if (show && show.since !== effect.since) {
      this.leave(show)
      show = undefined
    }
    if (!show) {
      show = new Show(effect, this.now, ++this.seeds)
      this.shows.set(effect, show)
    }
    show.frame = this.frame
    node.updateWorldMatrix(true, false)
    // Copied, so that the afterglow has a place to stand when the node is gone.
    show.matrix.copy(node.matrixWorld)
    if (show.set.remembers && this.now - show.noted >= show.set.noteMs) this.note(show)
  }

  private leave(show: Show): void {
    this.shows.delete(show.effect)
    show.endedAt = this.now
    this.leaving.push(show)
  }

  private note(show: Show): void {
    const { notes } = show
    // When the list is full, its oldest vector is taken from the end and used again for the newest
    // place.
    const note = notes.length < MOST_NOTES ? new Vector3() : (notes.pop() as Vector3)
    notes.unshift(note.setFromMatrixPosition(show.matrix))
    show.noted = this.now
  }

  private write(show: Show): void {
    for (const part of show.set.parts) this.writePart(show, part)
    for (const trail of show.set.trails) this.writeTrail(show, trail)
  }

  private writePart(show: Show, part: Part): void {
    const age = this.now - show.begunAt - part.delay
    const scale = across.setFromMatrixColumn(show.matrix, 0).length()
    // For example, 125 ms after the end a quarter of the 500 ms is gone, and sprites have 0.75 of
    // their strength.
    const alpha = part.alpha * Math.min(1, 1 - (this.now - show.endedAt) / AFTERGLOW_MS)
    for (let i = 0; i < part.count; i++) {
      // Births are spread over `within`: with 300 ms and 3 sprites they come at 0, 100 and 200 ms.
      let life = age - (part.within * i) / part.count
      if (life < 0) continue
      // With rounds of 1000 ms, a life of 2500 is round 2 at 500 ms. The round enters the hash, so
      // a sprite that returns gets new numbers.
      const round = part.loop ? Math.floor(life / part.round) : 0
      life -= round * part.round
      // `now - life` is the time of birth: sprites already out live on after the end, but none is
      // born after it.
      if (life >= part.ms || this.now - life > show.endedAt) continue
      const share = life / part.ms
      // Must come before `placeAt` and `turnTo`, which read `chance`.
      draw(show.seed, i, round)
      placeAt(part, i, share, middle).applyMatrix4(show.matrix)
      if (part.left) this.moveBack(show, life, middle)

      // Half the width, as the batch is given half sides: sizes 1 to 3 at mid-life and scale 1
      // give 1.
      const width = ((part.size[0] + (part.size[1] - part.size[0]) * share) * scale) / 2
      this.turnTo(show, part, i, share, width)
      color.lerpColors(part.from, part.to, share)
      // A fade of 0 means none, and the test also avoids dividing by it. With 0.2, a sprite at
      // share 0.1 has half its strength.
      const comes = part.fade[0] > 0 ? Math.min(1, share / part.fade[0]) : 1
      const goes = part.fade[1] > 0 ? Math.min(1, (1 - share) / part.fade[1]) : 1
      const nearer = part.face === 'ground' ? FLAT_NEARER : width * NEARER
      this.batch.add(middle, across, along, color, alpha * comes * goes, part, nearer)
    }
  }

  /** Sets `across` and `along` to half the width and half the height of a sprite. */
  private turnTo(show: Show, part: Part, i: number, share: number, width: number): void {
    const angle = ((part.turn ?? chance.w * 360) + part.spin * share) * (Math.PI / 180)
    const sin = Math.sin(angle) * width
    const cos = Math.cos(angle) * width
    switch (part.face) {
      case 'eye':
        across.copy(right).multiplyScalar(cos).addScaledVector(up, sin)
        along.copy(up).multiplyScalar(cos).addScaledVector(right, -sin)
        break
      case 'ground': {
        // At 0 degrees the sprite lies flat in the node's own x and z; at 90 it stands in x and y.
        const lean = (part.lean * Math.PI) / 180
        const flat = Math.cos(lean)
        const high = Math.sin(lean)
        // `transformDirection` returns a vector of length 1, so the width has to be multiplied in
        // again.
        across
          .set(cos, sin * high, sin * flat)
          .transformDirection(show.matrix)
          .multiplyScalar(width)
        along
          .set(sin, -cos * high, -cos * flat)
          .transformDirection(show.matrix)
          .multiplyScalar(width)
        break
      }
      case 'upright':
        across.set(right.x, 0, right.z).setLength(width)
        along.set(0, width, 0)
        break
      case 'way':
        // The heading is the way from the present place to the one 0.03 of a life later. `along`
        // serves as the present place first and is then overwritten with the difference.
        placeAt(part, i, share + 0.03, ahead).applyMatrix4(show.matrix)
        placeAt(part, i, share, along).applyMatrix4(show.matrix)
        along.subVectors(ahead, along).setLength(width)
        across.subVectors(middle, eye).cross(along).setLength(width)
    }
    along.multiplyScalar(part.stretch)
  }

  /** A sprite that was left behind belongs where the node was when it was born. */
  private moveBack(show: Show, life: number, place: Vector3): void {
    // Notes lie `noteMs` apart, newest first. With 50 ms between them, the last one 20 ms ago and
    // a life of 120, the index is 100 / 50 = 2.
    const note = show.notes[Math.round((life - (this.now - show.noted)) / show.set.noteMs)]
    // A sprite younger than the newest note can give -1, an old one an index past the end. Both
    // stay with the node.
    if (!note) return
    place.add(note).sub(ahead.setFromMatrixPosition(show.matrix))
  }

  private writeTrail(show: Show, trail: Trail): void {
    const { notes, set } = show
    const late = this.now - show.noted
    // The first piece runs from the node itself to the newest note, the later ones from note to
    // note. `from` is scratch, so copying into it leaves the notes unchanged.
    const from = ahead.setFromMatrixPosition(show.matrix)
    for (let i = 0; i < notes.length; i++) {
      // With a trail of 400 ms, notes 50 ms apart and the last one 20 ms old, piece 3 is 120 ms
      // old and has 0.7 left, of width and of strength.
      const left = 1 - Math.max(0, late + (i - 1) * set.noteMs) / trail.trail
      if (left <= 0) return
      if (i > 0) from.copy(notes[i - 1] as Vector3)
      const to = notes[i] as Vector3
      // Half the piece would be 0.5; the little more lets neighbours overlap, so that no gap opens
      // at a bend.
      along.subVectors(from, to).multiplyScalar(0.55)
      // A node at rest leaves pieces without length, which have no direction to set a width
      // across.
      if (along.lengthSq() < 1e-8) continue
      middle.addVectors(from, to).multiplyScalar(0.5)
      middle.y += trail.height
      across
        .subVectors(middle, eye)
        .cross(along)
        .setLength((trail.width * left) / 2)
      this.batch.add(middle, across, along, trail.from, trail.alpha * left, trail, 0)
    }
  }
}

/** Fills `chance` with what always belongs to the same sprite. */
function draw(seed: number, i: number, round: number): void {
  // The 1 added to `i` and `round` keeps the first sprite and the first round from multiplying by
  // 0.
  const hash = Math.imul(seed, 0x9e3779b1) ^ Math.imul(i + 1, 0x85ebca6b) ^ Math.imul(round + 1, 0xc2b2ae35)
  chance.set(mix(hash), mix(hash ^ 0x27d4eb2f), mix(hash ^ 0x165667b1), mix(hash ^ 0x3ac5a3d7))
}

function mix(hash: number): number {
  const once = Math.imul(hash ^ (hash >>> 15), 0x2c1b3c6d)
  const twice = Math.imul(once ^ (once >>> 12), 0x297a2d39)
  // `>>> 0` makes the number unsigned, and dividing by 2 to the 32nd brings it to 0 or more and
  // below 1.
  return ((twice ^ (twice >>> 15)) >>> 0) / 4294967296
}

/** Where a sprite is after that share of its life, in the frame of its node. */
function placeAt(part: Part, i: number, share: number, out: Vector3): Vector3 {
  const { at, rim, radius } = part
  // On the rim sprites are spaced evenly, four of them at 0, 90, 180 and 270 degrees; otherwise
  // the angle is drawn by chance.
  const angle = 2 * Math.PI * (rim ? i / part.count : chance.x) + (part.around * share * Math.PI) / 180
  const vary = rim ? 1 : 0.6 + 0.8 * chance.y
  // Quick at first, then slower: at half its life a sprite has gone 0.75 of its way out.
  const slowing = 1 - (1 - share) ** 2
  // The square root spreads sprites evenly over the disc; without it they would crowd at the
  // middle.
  const away = radius * (rim ? 1 : Math.sqrt(chance.y)) + part.out * vary * slowing
  return out.set(
    at[0] + Math.cos(angle) * away,
    at[1] + part.height * chance.z + part.rise * vary * share - part.fall * share * share,
    at[2] + Math.sin(angle) * away,
  )
}
