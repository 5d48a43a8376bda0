import { Mesh, MeshBasicMaterial, Shape, ShapeGeometry } from 'three'

const LIGHT = '#9fe8e4'

/** Half a step apart, toes toward -z. */
const FEET = [
  { x: -0.13, z: 0.16 },
  { x: 0.13, z: -0.16 },
]

const shape = makeShape()

/** A pair of feet that shine on the ground. */
export function makeFootprint(): Mesh {
  const light = new MeshBasicMaterial({ color: LIGHT, transparent: true, depthWrite: false })
  return new Mesh(shape, light)
}

function makeShape(): ShapeGeometry {
  const soles = FEET.flatMap(({ x, z }) => {
    const ball = new Shape().absellipse(x, -z, 0.07, 0.1, 0, 2 * Math.PI)
    const heel = new Shape().absellipse(x, -z - 0.17, 0.05, 0.055, 0, 2 * Math.PI)
    return [ball, heel]
  })
  // Shapes stand upright; this one lies on its back.
  return new ShapeGeometry(soles, 8).rotateX(-Math.PI / 2)
}
