import { Mesh, MeshBasicMaterial, Shape, ShapeGeometry } from 'three'

/** Warm is what helps: it is told from the spirit's cold light. */
const LIGHT = '#ffd27a'

/** Half a step apart, toes toward -z. */
const FEET = [
  { x: -0.2, z: 0.24 },
  { x: 0.2, z: -0.24 },
]

const shape = makeShape()

/** A pair of feet that shine on the ground. */
export function makeFootprint(): Mesh {
  const light = new MeshBasicMaterial({ color: LIGHT, transparent: true, depthWrite: false })
  return new Mesh(shape, light)
}

function makeShape(): ShapeGeometry {
  const soles = FEET.flatMap(({ x, z }) => {
    const ball = new Shape().absellipse(x, -z, 0.11, 0.16, 0, 2 * Math.PI)
    const heel = new Shape().absellipse(x, -z - 0.27, 0.08, 0.09, 0, 2 * Math.PI)
    return [ball, heel]
  })
  // Shapes stand upright; this one lies on its back.
  return new ShapeGeometry(soles, 8).rotateX(-Math.PI / 2)
}
