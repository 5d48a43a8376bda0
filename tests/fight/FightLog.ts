import { ReleaseSkill } from '../../src/combat/releases/ReleaseSkill'
import { SkillId } from '../../src/core/names/Ids'
import { AttrName } from '../../src/core/names/MatchEnums'
import { SoundMgr } from '../../src/core/SoundMgr'
import { CfgMgr } from '../../src/data/tables/CfgMgr'
import { AttrSystem } from '../../src/entity/body/AttrSystem'
import { SkillSystem } from '../../src/entity/body/SkillSystem'
import { RoleBody } from '../../src/entity/role/RoleBody'
import type { RoleEntity } from '../../src/entity/role/RoleEntity'
import { MapEffects } from '../../src/world/MapEffects'

interface Use {
  released: number
  hits: number
  /** That others lost by it. */
  health: number
}

/** Writes down which skills are used in a fight, what they do, and what is seen and heard of them. */
export class FightLog {
  private static current: FightLog | null = null
  private static isListening = false

  readonly skills: Record<number, Use> = {}
  private readonly played = new Set<string>()
  /** The skill whose effects are settled right now. */
  private settled = 0

  constructor() {
    FightLog.current = this
    if (!FightLog.isListening) listen((tell) => FightLog.current && tell(FightLog.current))
    FightLog.isListening = true
  }

  use(id: number): Use {
    this.skills[id] ??= { released: 0, hits: 0, health: 0 }
    return this.skills[id]
  }

  play(name: string): void {
    this.played.add(name)
  }

  settle(id: number): void {
    this.settled = id
  }

  lose({ attrSystem }: RoleEntity, health: number): void {
    const drain = attrSystem.buffs.find(
      ({ cfg }) => cfg.belongsToSkillID >= 6001 && cfg.belongsToSkillID <= 6002,
    )
    // The sneak attack takes its health at once.
    const id = this.settled || drain?.cfg.belongsToSkillID || SkillId.SneakAttack
    if (health > 0) this.use(id).health += health
  }

  /** Clips, sounds and effects that the rows of the released skills name and nobody has seen or heard. */
  get mute(): string[] {
    const cfgs = CfgMgr.instance
    const ids = Object.keys(this.skills).map(Number)
    const named = ids.flatMap((id) => {
      const cfg = cfgs.getSkillById(id)
      // Puppets and the hunter's small ghosts do not react to hits.
      const clips = [cfg.skillAction, cfg.complementaryAction, cfg.hitAction, cfg.hitAction_boss]
      return [
        ...clips.filter(Boolean).map((key) => cfgs.getActionCfgById(key).name),
        ...[cfg.attackSound, cfg.latterSound, cfg.effectSoundOfProp_start, cfg.effectSoundOfProp_End],
        ...[cfg.releaseEffect, cfg.hitEffect, cfg.performEffect],
        ...cfg.bulletID.map((bullet) => cfgs.getBulletCfg(bullet).bulletSpecialEffects),
        ...cfg.buffID.flatMap((buff) => {
          const { buffEndSound, buffStartSound, specialEffects } = cfgs.getBuffCfgById(buff)
          return [buffStartSound, buffEndSound, specialEffects]
        }),
      ]
    })
    return [...new Set(named)].filter((name) => name && !this.played.has(name))
  }
}

// biome-ignore lint/suspicious/noExplicitAny: looks at methods of any class from outside, private ones too
type Method = (this: any, ...args: any[]) => any

/** Calls `wrap` in place of a method. */
function around(made: { prototype: object }, name: string, wrap: (method: Method) => Method): void {
  const methods = made.prototype as Record<string, Method>
  methods[name] = wrap(methods[name] as Method)
}

function listen(log: (tell: (log: FightLog) => void) => void): void {
  around(
    ReleaseSkill,
    'enter',
    (enter) =>
      function () {
        log((to) => to.use(this.skillId).released++)
        enter.call(this)
      },
  )
  around(
    SkillSystem,
    'beAttack',
    (beAttack) =>
      function (skill) {
        if (skill.originEntity !== this.entity) log((to) => to.use(skill.skillCfg.id).hits++)
        beAttack.call(this, skill)
      },
  )
  around(
    SkillSystem,
    'settleEffects',
    (settle) =>
      function (skill) {
        log((to) => to.settle(skill.skillCfg.id))
        settle.call(this, skill)
        log((to) => to.settle(0))
      },
  )
  around(
    AttrSystem,
    'countHp',
    (countHp) =>
      function (amount, kind) {
        const before = this.getData(AttrName.healthPoint)
        countHp.call(this, amount, kind)
        log((to) => to.lose(this.entity, before - this.getData(AttrName.healthPoint)))
      },
  )
  const plays = (made: { prototype: object }, name: string) =>
    around(
      made,
      name,
      (play) =>
        function (key, ...args) {
          const played = play.call(this, key, ...args)
          if (name !== 'take' || played) log((to) => to.play(key))
          return played
        },
    )
  plays(RoleBody, 'playAniByName')
  plays(SoundMgr, 'playSoundByName')
  plays(MapEffects, 'take')
}
