import type { Material } from 'three'

/** The model's own material. */
export const SourceMat = 'SourceMat'
export const RimColorMat = 'RimColorMat'
/** Transparent, with a rim of light. */
export const PerGhostMat = 'PerGhostMat'
/** Seen through walls. */
export const PerMat = 'PerMat'
export const OutlineMat = 'OutlineMat'
export const TintColorMat = 'TintColorMat'

export type MatKind =
  | typeof SourceMat
  | typeof RimColorMat
  | typeof PerGhostMat
  | typeof PerMat
  | typeof OutlineMat
  | typeof TintColorMat

/** The looks of one model. Not every model has every kind. */
export type MatSet = { [SourceMat]: Material } & Partial<Record<MatKind, Material>>

/** One set of materials for each model name, shared by all models of that name. */
export class MatCache {
  static instance: MatCache

  private readonly sets = new Map<string, MatSet>()

  find(model: string): MatSet | undefined {
    return this.sets.get(model)
  }

  /** The model's set; `make` runs for the first model of that name only. */
  prepare(model: string, make: () => MatSet): MatSet {
    let set = this.sets.get(model)
    if (!set) {
      set = make()
      this.sets.set(model, set)
    }
    return set
  }
}
