import type { ClassTable } from '../../engine/ClassRegistry'
import { AgeTipView } from './AgeTipView'
import { GuideSelectRoleView } from './choose/GuideSelectRoleView'
import { PatternSelectView } from './choose/PatternSelectView'
import { SelMonsterView } from './choose/SelMonsterView'
import { SelRoleView } from './choose/SelRoleView'
import { UseItemTipView } from './choose/UseItemTipView'
import { EnterView } from './EnterView'
import { GuideAgain } from './GuideAgain'
import { GameTipView } from './home/GameTipView'
import { IndexView } from './home/IndexView'
import { SetView } from './home/SetView'
import { LoadingView } from './LoadingView'
import { LoadingView1 } from './LoadingView1'
import { LogoView } from './LogoView'
import { GpMatchView } from './load/GpMatchView'
import { MatchView } from './load/MatchView'
import { ResLoadView } from './load/ResLoadView'
import { PrivacyDetailView } from './PrivacyDetailView'
import { PrivacyView } from './PrivacyView'
import { FinishView } from './result/FinishView'
import { GetRewardView } from './result/GetRewardView'
import { GpFinishView } from './result/GpFinishView'
import { RankView } from './result/RankView'
import { service } from './service'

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
