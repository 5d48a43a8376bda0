import { BufferGeometry, type Material, type Mesh } from 'three'
import {
  type MatSet,
  OutlineMat,
  PerGhostMat,
  PerMat,
  RimColorMat,
  SourceMat,
  TintColorMat,
} from '../../core/MatCache'
import {
  OutlineMaterial,
  PerspectiveMaterial,
  RimAlphaMaterial,
  RimBlinnPhongMaterial,
  RimColorMaterial,
  TintColorMaterial,
} from './materials'

/** Looks of a role, or of a box with its soul, from the model's own. */
export function roleLooks(own: Material): MatSet {
  return {
    [SourceMat]: own,
    [TintColorMat]: new TintColorMaterial(own),
    [RimColorMat]: new RimColorMaterial(),
    [OutlineMat]: new OutlineMaterial(true, own),
    [PerMat]: new PerspectiveMaterial(own),
    [PerGhostMat]: new RimAlphaMaterial(),
  }
}

/** Looks of pedestals, jewels and props. */
export function thingLooks(own: Material): MatSet {
  return { [SourceMat]: own, [TintColorMat]: new RimBlinnPhongMaterial(own) }
}

const PUPPET_PAINT = 'color_1'
const painted = new WeakMap<BufferGeometry, BufferGeometry>()
const unpainted = new WeakMap<BufferGeometry, BufferGeometry>()

/** Gives a human's model the colours of a puppet, or its own again. */
export function paintPuppet(skin: Mesh, puppet: boolean): void {
  const own = unpainted.get(skin.geometry) ?? skin.geometry
  skin.geometry = puppet ? puppetOf(own) : own
}

/** The same shape in its second colours. */
function puppetOf(own: BufferGeometry): BufferGeometry {
  const colours = own.attributes[PUPPET_PAINT]
  if (!colours) return own
  let puppet = painted.get(own)
  if (!puppet) {
    puppet = new BufferGeometry()
    Object.assign(puppet.attributes, own.attributes, { color: colours })
    puppet.index = own.index
    puppet.boundingSphere = own.boundingSphere
    painted.set(own, puppet)
    unpainted.set(puppet, own)
  }
  return puppet
}
