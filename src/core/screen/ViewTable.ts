/** How a screen is named when it is opened or closed. Entries are compared by identity. */
export interface ViewEntry {
  readonly id: number
  /** Key of the screen's class in the class registry. */
  readonly class: string
  /** Grows from nothing when it opens and shrinks when it closes. */
  readonly tween?: boolean
  /** Dims what lies below it. */
  readonly mask?: boolean
}

const IDS = {
  LoadingView: 0,
  GameView: 1,
  IndexView: 2,
  MatchView: 3,
  SelRoleView: 4,
  ResLoadView: 5,
  EnterView: 6,
  LogoView: 7,
  FinishView: 10,
  RankView: 11,
  SelMonsterView: 12,
  PrivacyView: 13,
  PrivacyView2: 14,
  AgeTipView: 15,
  PatternSelectView: 16,
  PlayerInfoView: 17,
  shareGame: 18,
  service: 19,
  UseItemTipView: 20,
  GetRewardView: 21,
  GuideSelectRoleView: 22,
  GuideAgain: 23,
  GuideView: 24,
  SetView: 25,
  GpFinishView: 26,
  GpMatchView: 27,
  LoadingView1: 28,
  GameTipView: 29,
} as const

/** Every screen. `PlayerInfoView` and `shareGame` have no class yet: opening them does nothing. */
export const ViewTable = Object.fromEntries(
  Object.entries(IDS).map(([name, id]) => [name, { id, class: `script/${name}` }]),
) as Readonly<Record<keyof typeof IDS, ViewEntry>>
