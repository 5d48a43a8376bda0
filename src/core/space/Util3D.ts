/** Geometry of a match: faces of the ground, frames, node trees, scratch vectors, lines for debugging. */
export * as Util3D from './all'
