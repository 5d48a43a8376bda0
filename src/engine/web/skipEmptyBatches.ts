import { type Batch, type BatcherPipe, extensions, GlBatchAdaptor } from 'pixi.js'

/** Draws what has an area. */
class AreaBatchAdaptor extends GlBatchAdaptor {
  override execute(pipe: BatcherPipe, batch: Batch): void {
    if (batch.size > 0) super.execute(pipe, batch)
  }
}

/**
 * Shapes without an area, such as a pie of no degrees, leave nothing to draw. PixiJS takes that for no limit, and
 * would draw as many triangles as all shapes together have.
 */
export function skipEmptyBatches(): void {
  extensions.remove(GlBatchAdaptor)
  extensions.add(AreaBatchAdaptor)
}
