import type { ClassTable } from '../../engine/ClassRegistry'
import { GuideSelectRoleView } from './choose/GuideSelectRoleView'
import { PatternSelectView } from './choose/PatternSelectView'
import { SelMonsterView } from './choose/SelMonsterView'
import { SelRoleView } from './choose/SelRoleView'
import { UseItemTipView } from './choose/UseItemTipView'
import { GameTipView } from './home/GameTipView'
import { IndexView } from './home/IndexView'
import { SetView } from './home/SetView'
import { GpMatchView } from './load/GpMatchView'
import { MatchView } from './load/MatchView'
import { ResLoadView } from './load/ResLoadView'
import { FinishView } from './result/FinishView'
import { GetRewardView } from './result/GetRewardView'
import { GpFinishView } from './result/GpFinishView'
import { RankView } from './result/RankView'
import { AgeTipView } from './start/AgeTipView'
import { EnterView } from './start/EnterView'
import { GuideAgain } from './start/GuideAgain'
import { LoadingView } from './start/LoadingView'
import { LoadingView1 } from './start/LoadingView1'
import { LogoView } from './start/LogoView'
import { PrivacyDetailView } from './start/PrivacyDetailView'
import { PrivacyView } from './start/PrivacyView'
import { service } from './start/service'

/** Screens by the keys under which `ViewTable` names them. */
export const screens: ClassTable = {
  'script/AgeTipView': AgeTipView,
  'script/EnterView': EnterView,
  'script/FinishView': FinishView,
  'script/GameTipView': GameTipView,
  'script/GetRewardView': GetRewardView,
  'script/GpFinishView': GpFinishView,
  'script/GpMatchView': GpMatchView,
  'script/GuideAgain': GuideAgain,
  'script/GuideSelectRoleView': GuideSelectRoleView,
  'script/IndexView': IndexView,
  'script/LoadingView': LoadingView,
  'script/LoadingView1': LoadingView1,
  'script/LogoView': LogoView,
  'script/MatchView': MatchView,
  'script/PatternSelectView': PatternSelectView,
  'script/PrivacyView': PrivacyView,
  'script/PrivacyView2': PrivacyDetailView,
  'script/RankView': RankView,
  'script/ResLoadView': ResLoadView,
  'script/SelMonsterView': SelMonsterView,
  'script/SelRoleView': SelRoleView,
  'script/SetView': SetView,
  'script/UseItemTipView': UseItemTipView,
  'script/service': service,
}
