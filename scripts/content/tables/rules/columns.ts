/*
 * Gives names to rules that columns of several tables share, so a bound or a folder changed here
 * changes for each table that uses it.
 */
import {
  GameIconDir,
  GoodsIconDir,
  PortraitDir,
  Res3DDir,
  SkinIconDir,
} from '../../../../src/core/names/ResDir'
import { atLeast, file, whole } from '../Rule'

export const rowId = whole
export const speed = atLeast(0)
export const ms = atLeast(0)
export const karma = atLeast(0)

export const model = file(Res3DDir, '.glb')
export const face = file(PortraitDir)
export const skinFace = file(SkinIconDir)
export const icon = file(GameIconDir)
export const goodsIcon = file(GoodsIconDir)
