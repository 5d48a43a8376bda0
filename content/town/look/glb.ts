/*
 * Packs triangle meshes and one WebP picture into a single GLB, with vertex and index data
 * compressed by meshoptimizer. `writeGlb` renumbers the corners of each part, passes its data
 * through `view`, which compresses it and keeps count of offsets, and collects the JSON that
 * points at the results by index. The picture follows the meshes, and `join` puts header, JSON and
 * bytes together. Since everything refers to places in lists, the order in which entries are
 * pushed matters.
 */
import { MeshoptEncoder } from 'meshoptimizer/encoder'

/** One mesh of a GLB: triangles of one material. */
export interface Part {
  name: string
  material: string
  /** Three whole numbers a corner, in steps of `STEP` from the file's origin. */
  places: Uint16Array
  /** Four numbers a corner, 0 to 255: the roots of red, green and blue, and gloss. */
  colours: Uint8Array
  /** Two numbers a corner, 0 to 65535: the place on the picture. */
  sheetPlaces?: Uint16Array
  indices: Uint32Array
  /** Other triangles between the same corners, for who is far. They follow the others in the file. */
  far?: Uint32Array
  points?: boolean
}

/** All parts count in the same steps, so that neighbours meet without a gap. */
export const STEP = 1 / 256

const UNUSED = 0xffffffff

/** Writes meshes under one root node, compressed. */
export async function writeGlb(
  root: string,
  origin: readonly [number, number, number],
  parts: Part[],
  picture: Uint8Array,
): Promise<Uint8Array> {
  await MeshoptEncoder.ready
  const chunks: Uint8Array[] = []
  const views: object[] = []
  const accessors: object[] = []
  const meshes: object[] = []
  // Node 0 is the root and the parts follow in order, so part `i` must become node `i + 1`.
  const nodes: object[] = [{ name: root, children: parts.map((_, i) => i + 1) }]
  const materials = [...new Set(parts.map((part) => part.material))]
  // `size` counts bytes really written to buffer 0. `plain` counts bytes in buffer 1, which is
  // only described: it is where the data would lie once unpacked.
  let size = 0
  let plain = 0

  const view = (data: Uint8Array, count: number, stride: number, mode: 'ATTRIBUTES' | 'TRIANGLES') => {
    const packed =
      mode === 'TRIANGLES'
        ? MeshoptEncoder.encodeIndexBuffer(data, count, stride)
        : MeshoptEncoder.encodeVertexBuffer(data, count, stride)
    views.push({
      buffer: 1,
      byteOffset: plain,
      byteLength: count * stride,
      ...(mode === 'ATTRIBUTES' && { byteStride: stride }),
      target: mode === 'TRIANGLES' ? 34963 : 34962,
      extensions: {
        EXT_meshopt_compression: {
          buffer: 0,
          byteOffset: size,
          byteLength: packed.length,
          byteStride: stride,
          count,
          mode,
        },
      },
    })
    // Both counts go up in steps of four bytes, to keep views aligned: 9 short indices take 18
    // bytes and the next view starts at 20.
    plain += Math.ceil((count * stride) / 4) * 4
    const padded = new Uint8Array(Math.ceil(packed.length / 4) * 4)
    padded.set(packed)
    chunks.push(padded)
    size += padded.length
    return views.length - 1
  }

  for (const part of parts) {
    const corners = part.places.length / 3
    // Where each corner goes in the file: in the order in which they are drawn.
    const order = Uint32Array.from({ length: corners }, (_, corner) => (part.points ? corner : UNUSED))
    let count = corners
    if (!part.points) {
      // This rewrites `part.indices` in place to the new numbers and returns the table from old to
      // new, so a part can't be written twice. The table may be shorter than `order`; the corners
      // past its end stay `UNUSED`.
      const [near, used] = MeshoptEncoder.reorderMesh(part.indices, true, true)
      order.set(near)
      count = used
    }
    // Far triangles reuse the near numbers. Corners that they alone need are added behind: if near
    // ones use 100, the first new one becomes 100. This must come before the arrays below, which
    // are sized by `count`.
    const far = part.far?.map((corner) => {
      if (order[corner] === UNUSED) order[corner] = count++
      return order[corner] as number
    })
    // Four numbers a corner although three count, because the encoder needs a stride that is a
    // multiple of four bytes. The fourth stays 0.
    const places = new Uint16Array(count * 4)
    const colours = new Uint8Array(count * 4)
    for (const [corner, to] of order.entries()) {
      if (to === UNUSED) continue
      places.set(part.places.subarray(corner * 3, corner * 3 + 3), to * 4)
      colours.set(part.colours.subarray(corner * 4, corner * 4 + 4), to * 4)
    }
    // glTF asks for the bounds of positions. They are in steps, like the stored numbers, before
    // the node's scale.
    const low = [0, 1, 2].map((axis) => Math.min(...column(places, axis)))
    const high = [0, 1, 2].map((axis) => Math.max(...column(places, axis)))
    const placeView = view(new Uint8Array(places.buffer), count, 8, 'ATTRIBUTES')
    accessors.push({ bufferView: placeView, componentType: 5123, count, type: 'VEC3', min: low, max: high })
    const colourView = view(colours, count, 4, 'ATTRIBUTES')
    accessors.push({ bufferView: colourView, componentType: 5121, normalized: true, count, type: 'VEC4' })
    const attributes: Record<string, number> = {
      POSITION: accessors.length - 2,
      COLOR_0: accessors.length - 1,
    }
    if (part.sheetPlaces) {
      const sheetPlaces = new Uint16Array(count * 2)
      for (const [corner, to] of order.entries()) {
        if (to !== UNUSED) sheetPlaces.set(part.sheetPlaces.subarray(corner * 2, corner * 2 + 2), to * 2)
      }
      const sheetView = view(new Uint8Array(sheetPlaces.buffer), count, 4, 'ATTRIBUTES')
      accessors.push({ bufferView: sheetView, componentType: 5123, normalized: true, count, type: 'VEC2' })
      attributes.TEXCOORD_0 = accessors.length - 1
    }
    const primitive: Record<string, unknown> = { attributes, material: materials.indexOf(part.material) }
    if (part.points) primitive.mode = 0
    else {
      // The highest 16-bit value is not allowed as an index in glTF, so 65535 corners, numbered up
      // to 65534, are the limit for short indices.
      const wide = count > 65535
      const all = far ? [...part.indices, ...far] : part.indices
      const indices = wide ? Uint32Array.from(all) : Uint16Array.from(all)
      // Near and far share one index list; a reader draws the first `near` entries for the near
      // mesh and the rest for the far one.
      if (far) primitive.extras = { near: part.indices.length }
      const indexView = view(new Uint8Array(indices.buffer), indices.length, wide ? 4 : 2, 'TRIANGLES')
      accessors.push({
        bufferView: indexView,
        componentType: wide ? 5125 : 5123,
        count: indices.length,
        type: 'SCALAR',
      })
      primitive.indices = accessors.length - 1
    }
    meshes.push({ name: part.name, primitives: [primitive] })
    // Undoes the steps: a place of 512 is 2 units from the origin.
    nodes.push({ name: part.name, mesh: meshes.length - 1, translation: origin, scale: [STEP, STEP, STEP] })
  }

  const pictureView = views.length
  // The picture is stored as it is, in the real buffer, and its view gives the true length without
  // the padding.
  views.push({ buffer: 0, byteOffset: size, byteLength: picture.length })
  const padded = new Uint8Array(Math.ceil(picture.length / 4) * 4)
  padded.set(picture)
  chunks.push(padded)
  size += padded.length

  const json = {
    asset: { version: '2.0' },
    extensionsUsed: [
      'KHR_mesh_quantization',
      'KHR_materials_unlit',
      'EXT_meshopt_compression',
      'EXT_texture_webp',
    ],
    extensionsRequired: ['KHR_mesh_quantization', 'EXT_meshopt_compression', 'EXT_texture_webp'],
    scene: 0,
    scenes: [{ nodes: [0] }],
    nodes,
    meshes,
    materials: materials.map((name) => ({
      name,
      extensions: { KHR_materials_unlit: {} },
      ...(name === 'water' && { alphaMode: 'BLEND' }),
      ...(name === 'panes' && { pbrMetallicRoughness: { baseColorTexture: { index: 0 } } }),
      ...(name === 'leaves' && { doubleSided: true }),
    })),
    textures: [{ sampler: 0, extensions: { EXT_texture_webp: { source: 0 } } }],
    // Smooth near and far.
    samplers: [{ magFilter: 9729, minFilter: 9987, wrapS: 33071, wrapT: 33071 }],
    images: [{ bufferView: pictureView, mimeType: 'image/webp' }],
    accessors,
    bufferViews: views,
    buffers: [
      { byteLength: size },
      { byteLength: plain, extensions: { EXT_meshopt_compression: { fallback: true } } },
    ],
  }
  return join(JSON.stringify(json), chunks, size)
}

/**
 * Steps by four to match the padded places, so axis 3 would give the empty fourth number.
 */
function* column(values: Uint16Array, axis: number): Generator<number> {
  for (let i = axis; i < values.length; i += 4) yield values[i] as number
}

function join(text: string, chunks: Uint8Array[], size: number): Uint8Array {
  const bytes = new TextEncoder().encode(text)
  const padded = Math.ceil(bytes.length / 4) * 4
  const file = new Uint8Array(12 + 8 + padded + 8 + size)
  const view = new DataView(file.buffer)
  const GLTF = 0x46546c67
  ;[GLTF, 2, file.length, padded, 0x4e4f534a].forEach((value, i) => {
    view.setUint32(i * 4, value, true)
  })
  // JSON is padded with spaces, which a parser skips; zeros there would be invalid.
  file.fill(0x20, 20, 20 + padded)
  file.set(bytes, 20)
  // The second chunk's header follows the padded text. With 1001 bytes of JSON, padded to 1004,
  // its length stands at 1024, its type at 1028 and its data from 1032.
  view.setUint32(20 + padded, size, true)
  view.setUint32(24 + padded, 0x004e4942, true)
  let at = 28 + padded
  for (const chunk of chunks) {
    file.set(chunk, at)
    at += chunk.length
  }
  return file
}
