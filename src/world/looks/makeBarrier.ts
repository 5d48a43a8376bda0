import {
  AdditiveBlending,
  BufferGeometry,
  Color,
  DoubleSide,
  Float32BufferAttribute,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  Vector3,
} from 'three'
import type { TriangleData } from '../../engine/scene/PrefabTable'

const LIGHT = new Color('#e9c46a')
/** How high it can be seen, in units from its foot. */
const HEIGHT = 3.2

/** Corners of one opening: both feet, each with what stands above it. */
const CORNERS = 4

/**
 * A curtain of light across each opening of a wall that cannot be seen: bright at its foot, gone above the heads.
 * Before it hangs what `charm` makes.
 */
export function makeBarrier({ positions, indices }: TriangleData, charm: () => Object3D | null): Mesh {
  const foot = Math.min(...Array.from(positions).filter((_, i) => i % 3 === 1))
  const places: number[] = []
  const colours: number[] = []
  for (let i = 0; i < positions.length; i += 3) {
    const up = (positions[i + 1] as number) - foot
    places.push(positions[i] as number, foot + Math.min(up, HEIGHT), positions[i + 2] as number)
    colours.push(LIGHT.r, LIGHT.g, LIGHT.b, up > 0 ? 0 : 0.55)
  }
  const geometry = new BufferGeometry()
  geometry.setAttribute('position', new Float32BufferAttribute(places, 3))
  geometry.setAttribute('color', new Float32BufferAttribute(colours, 4))
  geometry.setIndex(Array.from(indices))
  const light = new MeshBasicMaterial({
    vertexColors: true,
    transparent: true,
    blending: AdditiveBlending,
    depthWrite: false,
    side: DoubleSide,
  })
  const curtain = new Mesh(geometry, light)

  for (let i = 0; i < places.length; i += 3 * CORNERS) {
    const hung = charm()
    if (!hung) break
    const from = new Vector3().fromArray(places, i)
    const to = new Vector3().fromArray(places, i + 6)
    hung.position.lerpVectors(from, to, 0.5)
    hung.rotation.y = Math.atan2(from.z - to.z, to.x - from.x)
    curtain.add(hung)
  }
  return curtain
}
