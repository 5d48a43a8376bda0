import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { TestProject } from 'vitest/node'
import { serveGame } from '../scripts/serveGame'

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the browser tests find the built game. */
    address: string
  }
}

/** Builds and serves the game once for all browser tests of a run. */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const outDir = mkdtempSync(join(tmpdir(), 'game-'))
  const game = await serveGame({ outDir, port: 0, pages: ['tests/drawing.html'] })
  project.provide('address', game.address)
  return async () => {
    await game.close()
    rmSync(outDir, { recursive: true })
  }
}
