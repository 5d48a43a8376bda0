export * from './debugLines'
export * from './faces'
export * from './frames'
export * from './nodes'
export * from './scratch'
export * from './triangles'

import { Utils } from '../Utils'

/**
 * Makes the random helper reachable through Util3D too, beside the geometry.
 */
export const RandomNum = Utils.RandomNum
