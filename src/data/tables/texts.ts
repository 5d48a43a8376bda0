import type { Row } from './columns'

export interface NicknameCfg extends Row {
  nickname: string
}

export interface AnnunciationCfg extends Row {
  showSwitch: boolean
  serveMode: 0 | 1 | 2
  /** When it shows, for people. */
  triggerCondition: string
  annunceWay: 0 | 1 | 2 | 3
  publicScreenPrefix: string
  /** "X" and "()" stand for names. */
  content: string
  triggerConditionValue: number
  showTime: number
  function: string
}

export interface PopupCfg extends Row {
  annunceWay: number
  triggerCondition: number
  triggerCondition_desc: string
  triggerConditionValue: number
  /** Line breaks are a backslash and an n. */
  content: string
  showTime: number
}

export interface ShareCfg extends Row {
  content: string
}

export interface DeviceModel {
  m: string
}

export interface ActionCfg {
  key: string
  /** The clip. */
  value: string
  actionPerTime: number
  ifLoop: boolean
}

export interface SoundCfg {
  key: string
  /** A file, or one of several, without folder. */
  value: string | readonly string[]
  /** Group and folder. */
  soundPath: string
  /** Loaded ahead. */
  isLoad: boolean
}
