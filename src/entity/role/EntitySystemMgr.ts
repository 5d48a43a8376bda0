import { engine } from '../../engine/engine'
import type { EntitySystem } from './EntitySystem'
import type { RoleEntity } from './RoleEntity'

// biome-ignore lint/suspicious/noExplicitAny: systems are found by class, whatever that class takes
type SystemClass<S extends EntitySystem> = abstract new (...args: any[]) => S

/** The systems of one role, updated in the order in which they were added. */
export class EntitySystemMgr {
  readonly systems: EntitySystem[] = []

  constructor(private readonly _entity: RoleEntity) {}

  /** A system's timers and waits end with the role. */
  addSystem<S extends EntitySystem>(type: new (entity: RoleEntity) => S): S {
    return this.add(type, () => new type(this._entity))
  }

  /** The same for a system that is made with one more argument. */
  addSystem1<S extends EntitySystem, A>(type: new (entity: RoleEntity, argument: A) => S, argument: A): S {
    return this.add(type, () => new type(this._entity, argument))
  }

  /** The first system of that class or of one that extends it. */
  getSystem<S extends EntitySystem>(type: SystemClass<S>): S | undefined {
    return this.systems.find((system): system is S => system instanceof type)
  }

  resetCheckTimers(): void {
    for (const system of this.systems) system.resetCheckTimer()
  }

  update(): void {
    for (const system of this.systems) system._update()
  }

  destroy(): void {
    for (const system of this.systems) system.destroy()
  }

  private add<S extends EntitySystem>(type: SystemClass<S>, make: () => S): S {
    if (this.getSystem(type)) throw new Error(`The role has a ${type.name} 系统 already`)
    const system = make()
    engine.owners.adopt(this._entity, system)
    this.systems.push(system)
    return system
  }
}
