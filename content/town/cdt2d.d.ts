declare module 'cdt2d' {
  /** Triangles between the given points that keep the given edges. */
  export default function cdt2d(
    points: readonly [number, number][],
    edges: readonly [number, number][],
    options?: { exterior?: boolean; interior?: boolean; delaunay?: boolean; infinity?: boolean },
  ): [number, number, number][]
}
