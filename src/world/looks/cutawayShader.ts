import {
  type Camera,
  DataTexture,
  DataUtils,
  HalfFloatType,
  LinearFilter,
  RGFormat,
  Vector3,
  Vector4,
} from 'three'
import { COLUMNS, Cutaway, DARK_FROM, WIDEST } from './Cutaway'

/** What begins farther than this is nearly dark. */
const DIM_FROM = 15
/** So many columns beside the dark are dimmed. */
const SOFT = 7

/** For each column where the picture begins, and how dark it is. */
const texels = new Uint16Array(2 * COLUMNS)
const columns = new DataTexture(texels, COLUMNS, 1, RGFormat, HalfFloatType)
columns.magFilter = LinearFilter
columns.minFilter = LinearFilter

export const cutawayUniforms = {
  columns: { value: columns },
  /** Where the camera stands on the ground, and where it looks there. */
  outlook: { value: new Vector4(0, 0, 0, 1) },
  /** Who is looked at: his place on the ground, and how high that lies. */
  watched: { value: new Vector3() },
}

/** `columnOf` has the distance ahead, 1 over the one at which the picture begins there, and how dark it is. */
export const CUTAWAY = /* glsl */ `
  uniform sampler2D columns;
  uniform vec4 outlook;
  uniform vec3 watched;
  vec3 columnOf(vec2 way) {
    float ahead = max(dot(way, outlook.zw), 0.001);
    float aside = way.y * outlook.z - way.x * outlook.w;
    return vec3(ahead, texture2D(columns, vec2(aside / ahead * ${(0.5 / WIDEST).toFixed(4)} + 0.5, 0.5)).rg);
  }
`

/** Behind walls that a camera looks through. */
export const DARK = 'vec3(0.045, 0.068, 0.08)'

const darkness = new Float32Array(COLUMNS)

/** Takes over what a camera sees through walls; answers whether it looks through any. */
export function showCutaway(camera: Camera): boolean {
  const cutaway = Cutaway.of(camera)
  if (!cutaway?.isOpen) return false
  const { begins, eye, ahead, head, floor } = cutaway
  for (let i = 0; i < COLUMNS; i++) {
    const away = 1 / Math.max(begins[i] as number, 1e-4)
    darkness[i] = Math.min(1, Math.max(0, (away - DIM_FROM) / (DARK_FROM - DIM_FROM)))
  }
  for (let i = 0; i < COLUMNS; i++) {
    let dark = 0
    for (let j = Math.max(0, i - SOFT); j <= Math.min(COLUMNS - 1, i + SOFT); j++)
      dark = Math.max(dark, (darkness[j] as number) * (1 - Math.abs(i - j) / (SOFT + 1)))
    texels[2 * i] = DataUtils.toHalfFloat(begins[i] as number)
    texels[2 * i + 1] = DataUtils.toHalfFloat(dark * dark * (3 - 2 * dark))
  }
  columns.needsUpdate = true
  cutawayUniforms.outlook.value.set(eye.x, eye.z, ahead.x, ahead.z)
  cutawayUniforms.watched.value.copy(head).setY(floor)
  return true
}
