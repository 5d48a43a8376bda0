import { MathUtils, type Object3D, Vector3 } from 'three'
import { Chance } from '../../src/engine/Chance'
import type { DisplayNode } from '../../src/engine/display/DisplayNode'
import type { Point } from '../../src/engine/display/PlacedNode'
import type { Runtime } from '../../src/engine/Runtime'
import { Eyes, type Picture, type Thing } from './Eyes'
import { Thumbs } from './Thumbs'
import { Walk } from './Walk'

/** Ticks from one look at the screen to the next, and degrees by which a thumb misses its way. */
const REACTION = [6, 24] as const
const MISS = 12
/** It takes a moment to see whether a hand taps or slides. */
const WATCH_MS = 600
const SLIDES = 100
const SLIDE_A_TICK = 9

/** Where his figure stands in the picture, from its top, and how far he looks ahead in it. */
const FEET = 0.78
const SIGHT = 650
/** A sign so near to an edge means something out of the picture. */
const EDGE = 60
const AROUND_PAD = 250

/** Pictures by which he knows what they are for. */
const PAD = 'game_rocking_barz_floor'
const HAND = 'game/ShouZhi'
const ARROW = 'guide_arrow_2'
const LINE_END = 'guide_light_spot'
const WORDS = 'game_frame'
const TIP = 'game_tips'
const DIALOG_BUTTON = 'ty_button'
/** He is out, and may give up. He watches his friends instead when he reads that they can still win. */
const OUT = 'game_fight'
const HOPE = /同伴.*赢/
const STRUGGLE = 'struggle_tap'
/** Toward humans: who is heard, and who was seen at a soul. */
const HEARD = 'game_arrow'
const HEAD = 'game_mark_human'
/** What his spirit does, and the box where he chooses it: its words stand so far from the middle. */
const SPIRIT_FOLLOWS = 'game_gensui'
const SPIRIT_BOX = 'game_switch_floor'
const SPIRIT_CHOSEN = 'game_switch_but'
const [FOLLOW, LEAD] = [2, 68]
/** Humans see his ghost, for so many seconds more. */
const EXPOSED = 'game_open_icon'
const VANISH = 'game_dunxing'
const PEDESTAL_READY = 'game_jewel_ready'

const TAKE_OVER = 'game_zhuanhuan'
/** Buttons that show only when there is something to do. He stands while it is done. */
const WORK = [
  'game_icon_rescue',
  'game_icon_exorcise',
  'game_qizhen',
  TAKE_OVER,
  'game_quzhu',
  'game_tunling',
  'game_pomen',
  'game_opendoor',
]
const FOOTSTEP = /^footprint/
const SPIRIT = /^props_(butterfly|lotusseed)/
const SOUL = /^props_ghost/
const PORTAL = /^ef_pattern_start/
const PEDESTAL = /^props_lotuspod/
const BURNING = /^slot_actived/
/** In the portrait of who lies on the ground: he can be taken over. */
const FALLEN = 'game_condition_fall'
/** In the portrait of who will not come back. */
const GONE = 'game_condition_puppet'
/** So much light an element has. When there is no such sign left, souls are of no use. */
const PERCENT = /^\d+%$/
/** So long he leaves a pedestal to his friends. */
const FRIENDS_MS = 15_000
/** So long he tries to put a pedestal out, and after so long again. */
const TRY_MS = 3000
const AGAIN_MS = 30_000
const ROLE = /^r_\d/
/** Puppets look like the humans that they were: a sword does nothing to them. */
const GHOST = /^r_[235]/
const HUMAN = /^r_1/
const WRAITH = /^r_5/
const GROWN = /^r_[23]/
const LYING = /^(idlefall|crawl)/
const PUPPET = /^ghost/
const AT_WORK = /^(exorcise|drawritual|seal|absorb|turning)/
/** His ghost takes its next form, or calls: he can only watch. */
const WATCHES = /^(elevation|taunt)/

/** Buttons against enemies: how near one must be, which, and how far to the side of where he looks. */
const WEAPONS = [
  ['game_jiqu', 4, HUMAN, 4],
  ['game_tiangang', 3, ROLE, 4],
  ['game_shanye_1', 5, GHOST, 0.8],
  ['game_beixi', 4, HUMAN, 0.5],
  ['game_gongji', 3, HUMAN, 0.8],
  ['game_gongji', 2, HUMAN, 4],
  ['game_zhaohuan', 30, HUMAN, 4],
] as const

/** He does not run into what leads him. */
const ARRIVED = 0.9
/** His own figure stands so far before the eye, more or less. */
const BEFORE_EYE = 3
const FIGURE = 3
/** From so near he runs from an enemy, a puppet or a ghost, and on for a while when he sees it no more. */
const SCARY = 4
const CREEPY = 12
const TERRIBLE = 20
const FEAR_MS = 5000
/** The edge of the picture is red, and a heart beats: a ghost is after him. */
const HUNTED = 'game_zhe_hong'
const HUNTED_MS = 1000
/** He remembers where he saw his spirit last. After a while he calls it back, and then sends it on. */
const GUESS_MS = 3500
const PATIENCE_MS = 5000
const RETURN_MS = 10_000
/** From one tap to the next when he taps left and right as fast as he can, and from one to the next on a side. */
const STRUGGLE_TICKS = 7
const STRUGGLE_MS = 200
/** Until he sees that an order is obeyed. */
const ORDER_MS = 700
const STREET = 15
/** So far he goes where a sign points, before he looks at it again. */
const STEP = 4
const FAR = 12
const MARK_MS = 1500
const CHASE_MS = 5000
const TRACE = 2.5
/** Where he looks, in degrees as thumbs push. */
const AHEAD = 180
/** Degrees, and how often. */
const GLANCE = 100
const GLANCES = 0.15
const BEHIND = 1.2
const ROAM_MS = 6000
const REMEMBERED = 40
/** Degrees by which he does not mind to walk aside, and how far a thumb slides in a tick to turn by one. */
const ASKEW = 40
const TURN = 1 / 8

/**
 * Plays any match, on either side, as somebody who knows only what the screen shows: he taps where a finger taps and
 * what buttons offer, goes where something leads him or to what he sees, and runs from ghosts.
 */
export class ScreenPlayer {
  /** Ms: the longest time in which he could act and nothing told him what to do. */
  silent = 0
  protected readonly eyes: Eyes
  protected readonly thumbs: Thumbs
  private readonly steps: Walk
  private quietSince: number
  private nextLook = 0
  private readonly hands = new Map<DisplayNode, { since: number; from: number; to: number }>()
  private fear: { from: Vector3; until: number } | null = null
  private lead: { node: Object3D; place: Vector3; goesTo: Vector3 | null; at: number } | null = null
  private street: { begin: Vector3; end: Vector3; until: number } | null = null
  /** His own. */
  private figure: Thing | null = null
  /** By his spirit, and since when. */
  private isFollowed = false
  private calledAt = Number.NEGATIVE_INFINITY
  private waitUntil = 0
  /** Where he goes. */
  private isInView = false
  /** Where he has looked already. */
  private readonly visited: Vector3[] = []
  /** Those that burnt when he saw them last. */
  private readonly pedestals = new Map<Object3D, { place: Vector3; triedAt: number }>()
  /** When he last tried to take over somebody who lies on the ground. */
  private takenOverAt = Number.NEGATIVE_INFINITY
  private hungryUntil = 0
  private isHopeful = false
  /** Before, no pedestal was ready. */
  private readyAt = 0
  private gaveUpAt = Number.NEGATIVE_INFINITY

  constructor(
    protected readonly engine: Runtime,
    protected readonly chance = new Chance(1),
  ) {
    this.eyes = new Eyes(engine)
    this.thumbs = new Thumbs(engine)
    this.steps = new Walk(engine, this.eyes, this.thumbs)
    this.quietSince = this.now
  }

  protected get now(): number {
    return this.engine.timer.now
  }

  /** Once a tick. */
  act(): void {
    const { tick } = this.engine.timer
    this.thumbs.act()
    this.steps.keepCourse(this.figure?.node.position)
    if (tick < this.nextLook) return
    this.eyes.look()
    const [quick, slow] = REACTION
    const isHeld = this.eyes.named(STRUGGLE).length > 0
    this.nextLook = tick + (isHeld ? STRUGGLE_TICKS : quick + Math.floor(this.chance.next() * (slow - quick)))
    const [pad] = this.eyes.named(PAD)
    const self = this.findSelf()
    this.useHand(pad, self)
    const isAstray = this.now - this.gaveUpAt < ROAM_MS / 2
    const goal = pad && self && !isAstray ? this.chooseGoal(self, pad) : null
    const isLed = goal && self && goal.distanceTo(self) > ARRIVED
    const isTold =
      isLed || this.isHungry || this.eyes.named(HAND, ARROW, LINE_END, WORDS, TIP, ...WORK).length > 0
    const watches = WATCHES.test(this.figure?.posture ?? '')
    if (!pad || isTold || this.isWaiting || watches) this.quietSince = this.now
    this.silent = Math.max(this.silent, this.now - this.quietSince)
    if (pad && self && !this.isWaiting)
      this.walk(pad, self, goal ?? this.roam(self), goal !== null && this.isInView)
    else {
      this.stand()
      if (pad && self) this.lookAfterLead(self)
    }
  }

  /** Lets go of the stick. */
  stand(): void {
    this.steps.stand()
  }

  // ---- The thumb that taps and turns the view

  protected useHand(pad: Picture | undefined, self: Vector3 | null): void {
    const { eyes, thumbs } = this
    for (const { middle } of eyes.named(STRUGGLE)) thumbs.tap(middle, STRUGGLE_MS)
    this.isHopeful ||= eyes.texts.some((text) => HOPE.test(text))
    if (!pad && !(this.isHopeful && eyes.named(OUT).length > 0))
      for (const { middle } of eyes.named(DIALOG_BUTTON)) thumbs.tap(middle)
    this.followHands()
    for (const [skin, reach, against, angle] of WEAPONS) {
      const isAhead = ({ place }: Thing) =>
        self !== null &&
        place
          .clone()
          .sub(self)
          .angleTo(this.figure?.facing ?? place) <= angle
      const isTarget = (thing: Thing) => this.isEnemy(thing) && against.test(thing.name) && isAhead(thing)
      const target = self && this.nearest(self, isTarget)
      if (target && target.place.distanceTo(self) < reach)
        for (const { middle } of eyes.named(skin)) thumbs.tap(middle)
    }
    // Who runs from a ghost begins nothing that takes time.
    for (const { middle, skin } of this.isAfraid ? [] : eyes.named(...WORK)) {
      if (!thumbs.tap(middle)) continue
      this.waitUntil = this.now + ORDER_MS
      if (skin.includes(TAKE_OVER)) this.noteTakeOver()
    }
    const vanish = eyes.named(EXPOSED).length > 0 && eyes.named(VANISH)[0]
    if (vanish) thumbs.tap(vanish.middle)
    this.sendSpirit()
  }

  /** Who must ask again so soon lacks the karma for it: he looks for souls. */
  private noteTakeOver(): void {
    if (this.now - this.takenOverAt < TRY_MS) this.hungryUntil = this.now + AGAIN_MS
    this.takenOverAt = this.now
  }

  private followHands(): void {
    for (const hand of this.eyes.named(HAND)) {
      const watched = this.hands.get(hand.node) ?? { since: this.now, from: hand.tip.x, to: hand.tip.x }
      this.hands.set(hand.node, watched)
      watched.from = Math.min(watched.from, hand.tip.x)
      watched.to = Math.max(watched.to, hand.tip.x)
      if (this.now - watched.since < WATCH_MS) continue
      if (watched.to - watched.from > SLIDES) this.thumbs.drag(hand.tip, SLIDE_A_TICK)
      else this.thumbs.tap(hand.tip)
    }
  }

  /** To souls; to a pedestal that is ready, if no friend lights it; and back to him when he has lost it. */
  private sendSpirit(): void {
    const { eyes, thumbs } = this
    const [box] = eyes.named(SPIRIT_BOX)
    if (!box) return
    const choose = (aside: number) => thumbs.tap({ x: box.middle.x + aside, y: box.middle.y })
    const [ready] = eyes.named(PEDESTAL_READY)
    if (!ready) this.readyAt = this.now
    const isGathering = eyes.texts.some((text) => PERCENT.test(text))
    const isMyTurn = !isGathering || this.now - this.readyAt > FRIENDS_MS || eyes.named(GONE).length > 1
    const isSeen = eyes.things.some((thing) => this.isMySpirit(thing))
    const goal = isMyTurn && eyes.named(SPIRIT_CHOSEN).length > 0 ? ready : undefined
    const follows = eyes.named(SPIRIT_FOLLOWS).length > 0
    if (follows && !this.isFollowed) this.calledAt = this.now
    this.isFollowed = follows
    if (follows) {
      if (!isSeen && this.now - this.calledAt <= RETURN_MS) return
      if (goal) thumbs.tap(goal.middle)
      else choose(LEAD)
    } else if (this.lead && !isSeen && !this.lead.goesTo && this.now - this.lead.at > PATIENCE_MS) {
      choose(FOLLOW)
    } else if (goal) thumbs.tap(goal.middle)
  }

  // ---- The thumb that walks

  /** His figure does what he has ordered. */
  private get isWaiting(): boolean {
    return this.now < this.waitUntil || AT_WORK.test(this.figure?.posture ?? '')
  }

  /** Where the screen tells him to go; null when it does not. */
  protected chooseGoal(self: Vector3, pad: Picture): Vector3 | null {
    this.isInView = false
    const place = this.flee(self) ?? (this.isGhost ? this.goToPedestal(self) : null) ?? this.goToSeen(self)
    if (place) return place
    const [end] = this.eyes.named(LINE_END)
    if (end) return this.toward(self, end.middle)
    if (this.eyes.named(ARROW).some(({ middle }) => isBeside(middle, pad.middle, AROUND_PAD)))
      return this.ahead(self, AHEAD)
    const lost = this.goAfterLost(self)
    const isFresh = this.lead !== null && this.now - this.lead.at < GUESS_MS
    // What a sign says by now is worth more than where somebody was.
    return (this.isGhost && !isFresh && this.goToMark(self)) || (lost ?? this.goToMark(self))
  }

  private goToSeen(self: Vector3): Vector3 | null {
    for (const test of this.aims(self)) {
      const thing = this.nearest(self, test)
      if (!thing) continue
      const { facing, name, place } = thing
      this.isInView = true
      // Toes point along -z.
      if (FOOTSTEP.test(name)) return place.clone().sub(facing)
      if (this.isEnemy(thing) || SPIRIT.test(name))
        this.lead = { node: thing.node, place, goesTo: place, at: this.now }
      return this.isWraith && this.isEnemy(thing) ? place.clone().addScaledVector(facing, -BEHIND) : place
    }
    return null
  }

  /** What he goes to as soon as he sees it, the most tempting first. A wraith grows on souls. */
  private aims(self: Vector3): ((thing: Thing) => boolean)[] {
    const isA = (kind: RegExp) => (thing: Thing) => kind.test(thing.name)
    const isHuman = (thing: Thing) => this.isEnemy(thing) && !(this.isHungry && LYING.test(thing.posture))
    const isDown = (thing: Thing) => !isGhost(thing) && LYING.test(thing.posture)
    if (this.isWraith || this.isHungry) return [isA(SOUL), isHuman]
    // Where a spirit flies, its human is not far; a sign tells more.
    const isTrace = (thing: Thing) => SPIRIT.test(thing.name) && thing.place.distanceTo(self) > TRACE
    const isSigned = this.eyes.named(HEARD, HEAD).length > 0
    if (this.isGhost)
      return [isHuman, ...(isSigned ? [] : [isTrace]), ...(this.isHunting ? [] : [isA(PORTAL), isA(SOUL)])]
    // On his way to a pedestal he takes along only souls at its side.
    const isSoul = (thing: Thing) =>
      SOUL.test(thing.name) && (!this.isSent || thing.place.distanceTo(self) < TRACE)
    return [isA(PORTAL), isDown, isSoul, isA(FOOTSTEP), (thing) => this.isMySpirit(thing)]
  }

  /** The nearest burning pedestal that a grown ghost has seen. Where he has just been he has done what he can. */
  private goToPedestal(self: Vector3): Vector3 | null {
    for (const { name, node, place } of this.eyes.things) {
      if (!PEDESTAL.test(name)) continue
      const isBurning = node.children.some((part) => part.visible && BURNING.test(part.name))
      if (!isBurning) this.pedestals.delete(node)
      else if (!this.pedestals.has(node))
        this.pedestals.set(node, { place, triedAt: Number.NEGATIVE_INFINITY })
    }
    const hasMore = this.eyes.things.some((thing) => this.isEnemy(thing) || PORTAL.test(thing.name))
    if (this.isWraith || this.isHunting || hasMore || this.isHungry || this.eyes.named(FALLEN).length > 0)
      return null
    let nearest: Vector3 | null = null
    for (const pedestal of this.pedestals.values()) {
      const { place, triedAt } = pedestal
      const distance = place.distanceTo(self)
      if (this.now - triedAt > AGAIN_MS && distance < TRACE) pedestal.triedAt = this.now
      const isInVain = this.now - triedAt > TRY_MS && this.now - triedAt < AGAIN_MS
      if (!isInVain && !(nearest && nearest.distanceTo(self) < distance)) nearest = place
    }
    return nearest
  }

  /** As a wraith he runs only while humans see it. */
  private flee(self: Vector3): Vector3 | null {
    const { eyes, fear, isAfraid, now } = this
    const isScary = (thing: Thing) =>
      this.isEnemy(thing) && thing.place.distanceTo(self) < this.dreadOf(thing)
    const enemy = this.isGhost && eyes.named(EXPOSED).length === 0 ? undefined : this.nearest(self, isScary)
    if (enemy) {
      this.fear = { from: enemy.place, until: now + FEAR_MS }
      const ahead = this.street?.end.clone().sub(self)
      if (!isAfraid || (ahead && ahead.angleTo(enemy.place.clone().sub(self)) < 1)) this.street = null
    } else if (eyes.named(HUNTED).length > 0) {
      // What he does not see comes from behind.
      if (!isAfraid) this.street = null
      this.fear = { from: fear && isAfraid ? fear.from : this.ahead(self, 0), until: now + HUNTED_MS }
    }
    return this.fear && this.isAfraid ? this.roam(self, this.fear.from) : null
  }

  /** From wraiths no human runs: he can beat them. */
  private dreadOf({ name, posture }: Thing): number {
    if (GROWN.test(name)) return TERRIBLE
    if (PUPPET.test(posture)) return CREEPY
    return !this.isGhost && WRAITH.test(name) ? 0 : SCARY
  }

  private get isAfraid(): boolean {
    return this.fear !== null && this.now < this.fear.until
  }

  /** To whom he followed: for a moment he guesses right which way that one has gone. His own spirit he calls back. */
  private goAfterLost(self: Vector3): Vector3 | null {
    const { lead } = this
    if (!lead) return null
    const lost = this.now - lead.at
    if (lost < GUESS_MS) lead.goesTo = lead.node.position.clone()
    else if (lead.goesTo && lead.goesTo.distanceTo(self) < ARRIVED) {
      this.street = { begin: lead.place, end: self, until: 0 }
      lead.goesTo = null
    }
    const isComing = lost < 2 * PATIENCE_MS || this.now - this.calledAt < RETURN_MS
    if (!lead.goesTo && !this.isGhost && isComing) return self
    return lead.goesTo
  }

  /** Signs show where humans are whom he does not see. An arrow means that he hears one, a faint head that it is near. */
  private goToMark(self: Vector3): Vector3 | null {
    const [arrow] = this.eyes.named(HEARD)
    const [head] = this.eyes.named(HEAD).sort((a, b) => a.alpha - b.alpha)
    if (!arrow && !head) return null
    if (!this.street || this.now > this.street.until) {
      const end = arrow
        ? this.ahead(self, -arrow.node.rotation, FAR)
        : this.toward(self, (head as Picture).middle, FAR)
      this.street = { begin: self, end, until: this.now + MARK_MS }
    }
    return this.street.end
  }

  /** Nothing tells him anything: he walks on through the streets. */
  private roam(self: Vector3, from = this.street?.begin ?? self): Vector3 {
    const { street } = this
    if (!street || this.now > street.until || street.end.distanceTo(self) < ARRIVED) {
      const end = this.streetAwayFrom(from, self)
      this.street = { begin: self.clone(), end, until: this.now + ROAM_MS }
      this.visited.push(self.clone())
      if (this.visited.length > REMEMBERED) this.visited.shift()
    }
    return (this.street as { end: Vector3 }).end
  }

  /** The end of a long street that leads away from a place, and to where he was not lately. */
  private streetAwayFrom(from: Vector3, self: Vector3): Vector3 {
    const away = self.clone().sub(from).setY(0).normalize()
    // Where he sees no way on he goes back.
    let best =
      this.visited.filter((place) => place.distanceTo(self) > ARRIVED).at(-1) ?? this.ahead(self, 0, FAR)
    let most = 0
    for (const way of WAYS) {
      const room = this.eyes.room(self, way, STREET) - 1
      const end = way.clone().multiplyScalar(room).add(self)
      // It is no dead end.
      const turns = WAYS.filter((turn) => turn.dot(way) > -0.6).map((turn) =>
        this.eyes.room(end, turn, STREET),
      )
      const isNew = this.visited.every((place) => place.distanceTo(end) > STREET / 2)
      const worth = (room * (1.2 + way.dot(away)) + Math.max(...turns) / 2) * (isNew ? 1 : 0.4)
      if (room < 1 || worth <= most) continue
      most = worth
      best = end
    }
    return best
  }

  private walk(pad: Picture, self: Vector3, goal: Vector3, isLed: boolean): void {
    if (goal.distanceTo(self) < ARRIVED && !this.isGhost) {
      this.stand()
      if (!isLed) this.turnView(GLANCE)
      return
    }
    if (this.steps.isStuck(self)) {
      // There is no way: he tries another street.
      this.gaveUpAt = this.now
      this.street = null
      if (this.lead) this.lead.goesTo = null
    }
    this.steps.goTo(goal, self, pad, (this.chance.next() * 2 - 1) * MISS)
    // He looks where he goes, and now and then around.
    const isSearching = this.lead !== null && this.now - this.lead.at < GUESS_MS
    const isLooking = !isLed && !isSearching && this.chance.next() < GLANCES
    const glance = isLooking ? (this.chance.next() < 0.5 ? GLANCE : -GLANCE) : 0
    this.turnView(this.steps.keepCourse(this.figure?.node.position) - AHEAD + glance)
  }

  /** His hands are busy, but not his eyes: whom he follows must not get lost meanwhile. */
  private lookAfterLead(self: Vector3): void {
    const { lead } = this
    if (!lead || this.now - lead.at > GUESS_MS) return
    this.turnView(this.eyes.degreesOf((lead.goesTo ?? lead.place).clone().sub(self)) - AHEAD)
  }

  /** To the left. */
  private turnView(degrees: number): void {
    const place = { x: this.engine.stage.width * 0.55, y: 300 }
    // A hunter keeps whom he chases in the middle.
    if (Math.abs(degrees) > (this.isGhost ? ASKEW / 2 : ASKEW)) this.thumbs.drag(place, -degrees * TURN)
  }

  // ---- What he sees

  /** The figure in the middle of the picture is his own. */
  protected findSelf(): Vector3 | null {
    const { camera } = this.eyes
    if (!camera) return null
    const ahead = camera.getWorldDirection(new Vector3()).setY(0).normalize()
    const middle = camera.getWorldPosition(new Vector3()).addScaledVector(ahead, BEFORE_EYE)
    const own =
      this.eyes.things.find(({ node }) => node === this.figure?.node) ??
      this.nearest(middle, (thing) => this.mayBeSelf(thing))
    if (own && Math.hypot(own.place.x - middle.x, own.place.z - middle.z) < FIGURE) {
      this.figure = own
      return own.place
    }
    // Something hides him: he is where he always is.
    return middle
  }

  /** Humans keep their looks; his ghost takes others as it grows. */
  private mayBeSelf(thing: Thing): boolean {
    if (!this.figure) return ROLE.test(thing.name)
    return this.isGhost ? ROLE.test(thing.name) && isGhost(thing) : thing.name === this.figure.name
  }

  private get isGhost(): boolean {
    return this.figure !== null && isGhost(this.figure)
  }

  /** He has seen or heard somebody just now. */
  private get isHunting(): boolean {
    const isFresh = this.lead !== null && this.lead.goesTo !== null && this.now - this.lead.at < CHASE_MS
    return isFresh || this.eyes.named(HEARD).length > 0
  }

  /** His spirit leads him to a pedestal. */
  private get isSent(): boolean {
    const { eyes } = this
    const isChosen = eyes.named(SPIRIT_CHOSEN).length > 0
    return eyes.named(PEDESTAL_READY).length > 0 && eyes.named(SPIRIT_BOX).length > 0 && !isChosen
  }

  /** The screen has told him to look for souls first. */
  private get isHungry(): boolean {
    return this.now < this.hungryUntil
  }

  private get isWraith(): boolean {
    return WRAITH.test(this.figure?.name ?? '')
  }

  /** Each looks like its human. */
  private isMySpirit({ name }: Thing): boolean {
    return SPIRIT.test(name) && name.slice(-2) === this.figure?.name.slice(-2)
  }

  private isEnemy(thing: Thing): boolean {
    return ROLE.test(thing.name) && isGhost(thing) !== this.isGhost
  }

  private nearest(from: Vector3, test: (thing: Thing) => boolean): Thing | undefined {
    return this.eyes.things
      .filter((thing) => test(thing))
      .sort((a, b) => a.place.distanceTo(from) - b.place.distanceTo(from))[0]
  }

  /** A place in the direction of a sign: over something, or at the picture's edge. */
  private toward(self: Vector3, { x, y }: Point, distance = STEP): Vector3 {
    const { width, height } = this.engine.stage
    const aside = x - width / 2
    const isAtEdge = Math.min(x, y, width - x, height - y) < EDGE
    const ahead = isAtEdge ? y - height / 2 : y > height * FEET ? height * (1 - FEET) : -SIGHT
    return this.ahead(self, MathUtils.radToDeg(Math.atan2(aside, ahead)), distance)
  }

  /** 0 degrees is toward him, 90 to the right. */
  protected ahead(self: Vector3, degrees: number, distance = STEP): Vector3 {
    const angle = MathUtils.degToRad(degrees + this.eyes.turn)
    return new Vector3(Math.sin(angle), 0, Math.cos(angle)).multiplyScalar(distance).add(self)
  }
}

/** All around him. */
const WAYS = Array.from(
  { length: 12 },
  (_, i) => new Vector3(Math.sin((i * Math.PI) / 6), 0, Math.cos((i * Math.PI) / 6)),
)

const isGhost = ({ name, posture }: Thing) => !HUMAN.test(name) || PUPPET.test(posture)

const isBeside = (a: Point, b: Point, distance: number) => Math.hypot(a.x - b.x, a.y - b.y) < distance
