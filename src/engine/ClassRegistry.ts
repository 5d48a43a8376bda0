// biome-ignore lint/suspicious/noExplicitAny: classes found by name take whatever their family takes
export type AnyClass = new (...args: any[]) => object

/** Classes by their keys: each folder of screens, widgets, skills, hits or buffs has one. */
export type ClassTable = Readonly<Record<string, AnyClass>>

/** Classes found by a text key: screens, widgets, skills, buffs, hit reactions. */
export class ClassRegistry {
  private readonly classes = new Map<string, AnyClass>()

  register(table: ClassTable): void {
    for (const [key, made] of Object.entries(table)) this.classes.set(key, made)
  }

  /** A missing class is an ordinary answer: some ids have none. */
  find<T extends AnyClass>(key: string): T | undefined {
    return this.classes.get(key) as T | undefined
  }
}
