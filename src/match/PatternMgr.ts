import type { GameMgr } from './GameMgr'
import type { GamePattern } from './GamePattern'

export interface Patterns {
  readonly hider: GamePattern
  readonly catcher: GamePattern
  readonly guide: GamePattern
}

/** Says in which mode matches are played. */
export class PatternMgr {
  currentPattern: GamePattern
  /** The one before the last change; the same one when it was chosen anew. */
  lastPattern: GamePattern | null = null

  constructor(
    readonly gameMgr: GameMgr,
    private readonly patterns: Patterns,
  ) {
    for (const pattern of Object.values(patterns)) pattern.init(gameMgr)
    this.currentPattern = patterns.hider
  }

  /** Also for the mode that runs: it forgets what the last match left with it. */
  changePattern(pattern: GamePattern): void {
    this.lastPattern = this.currentPattern
    this.currentPattern.exit()
    this.currentPattern = pattern
    pattern.enter()
  }

  changeToHiderPattern_Third(): void {
    this.changePattern(this.patterns.hider)
  }

  changeToCatcherPattern_Third(): void {
    this.changePattern(this.patterns.catcher)
  }

  changeToGuidePattern(): void {
    this.changePattern(this.patterns.guide)
  }
}
