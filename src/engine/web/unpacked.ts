const GZIP = 0x1f8b

/** What a file holds that may have been packed when the game was built. */
export async function unpacked(bytes: ArrayBuffer): Promise<ArrayBuffer> {
  if (new DataView(bytes).getUint16(0) !== GZIP) return bytes
  if ('DecompressionStream' in window) {
    const plain = new Blob([bytes]).stream().pipeThrough(new DecompressionStream('gzip'))
    return new Response(plain).arrayBuffer()
  }
  // iPhones learned it in 2023.
  const { gunzipSync } = await import('three/addons/libs/fflate.module.js')
  return gunzipSync(new Uint8Array(bytes)).slice().buffer as ArrayBuffer
}
