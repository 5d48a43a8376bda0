import type { ClassTable } from '../../engine/ClassRegistry'
import { AgeTipView } from './AgeTipView'
import { EnterView } from './EnterView'
import { GpFinishView } from './GpFinishView'
import { GuideAgain } from './GuideAgain'
import { LoadingView } from './LoadingView'
import { LoadingView1 } from './LoadingView1'
import { LogoView } from './LogoView'
import { MatchLoadView } from './MatchLoadView'
import { PrivacyDetailView } from './PrivacyDetailView'
import { PrivacyView } from './PrivacyView'
import { service } from './service'

/** Screens by the keys under which `ViewTable` names them. */
export const screens: ClassTable = {
  'script/AgeTipView': AgeTipView,
  'script/EnterView': EnterView,
  'script/GpFinishView': GpFinishView,
  'script/GpMatchView': MatchLoadView,
  'script/GuideAgain': GuideAgain,
  'script/LoadingView': LoadingView,
  'script/LoadingView1': LoadingView1,
  'script/LogoView': LogoView,
  'script/PatternSelectView': MatchLoadView,
  'script/PrivacyView': PrivacyView,
  'script/PrivacyView2': PrivacyDetailView,
  'script/service': service,
}
