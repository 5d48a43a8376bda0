import type { BuffCfg } from '../src/data/tables/combat'
import { engine } from '../src/engine/engine'
import type { Buff } from '../src/entity/body/Buff'
import type { RoleEntity } from '../src/entity/role/RoleEntity'

/** A buff that changes nothing and writes down what happens to it. */
export class TestBuff implements Buff {
  cfg!: Readonly<BuffCfg>
  originEntity!: RoleEntity
  targetEntity!: RoleEntity
  enterTime = 0
  curTime = 0
  durationTime = -1
  log: string[] = []
  updated = () => {}

  /** Every buff with one of these ids is such a one. */
  static register(...ids: number[]): void {
    for (const id of ids) engine.classes.register({ [`BuffData${id}`]: TestBuff })
  }

  enter(): void {
    this.log.push(`enter ${this.cfg.id}`)
    this.durationTime = this.cfg.buffDuration
  }

  exit(): void {
    this.log.push(`exit ${this.cfg.id}`)
  }

  update(): void {
    this.curTime++
    this.updated()
  }

  isExpired(): boolean {
    return this.durationTime !== -1 && this.curTime > this.durationTime
  }

  clone(): TestBuff {
    return Object.assign(new TestBuff(), { cfg: this.cfg, originEntity: this.originEntity, log: this.log })
  }
}
