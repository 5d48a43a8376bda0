import { execFileSync } from 'node:child_process'
import {
  createReadStream,
  createWriteStream,
  existsSync,
  mkdirSync,
  readdirSync,
  renameSync,
  rmSync,
} from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { createBrotliDecompress } from 'node:zlib'

interface BrowserProgram {
  /** Undefined leaves it to the driver to find an installed Chrome. */
  executablePath?: string
  env: Record<string, string>
}

/**
 * The browser of the tests: the one that CHROME_PATH names, else on Linux the one that came with the
 * packages, elsewhere an installed Chrome.
 */
export async function chromiumPath(): Promise<BrowserProgram> {
  const env = { ...process.env } as Record<string, string>
  if (process.env.CHROME_PATH) return { executablePath: process.env.CHROME_PATH, env }
  if (process.platform !== 'linux' || process.arch !== 'x64') return { env }
  const packed = join(dirname(createRequire(import.meta.url).resolve('@sparticuz/chromium')), '../../bin')
  const folder = join(packed, '../unpacked')
  if (!existsSync(folder)) await unpack(packed, folder)
  const executablePath = join(folder, 'chromium')
  if (lacksLibraries(executablePath)) env.LD_LIBRARY_PATH = join(folder, 'lib')
  return { executablePath, env }
}

/** Several runs may do this at once, so the folder appears under its name only when it is complete. */
async function unpack(packed: string, folder: string): Promise<void> {
  const draft = `${folder}.${process.pid}`
  mkdirSync(draft, { recursive: true })
  await Promise.all(
    readdirSync(packed).map(async (file) => {
      const target = join(draft, file.replace('.br', ''))
      await pipeline(
        createReadStream(join(packed, file)),
        createBrotliDecompress(),
        createWriteStream(target, { mode: 0o755 }),
      )
      if (!target.endsWith('.tar')) return
      execFileSync('tar', ['-xf', target, '-C', draft])
      rmSync(target)
    }),
  )
  try {
    renameSync(draft, folder)
  } catch {
    rmSync(draft, { recursive: true })
  }
}

function lacksLibraries(program: string): boolean {
  return execFileSync('ldd', [program], { encoding: 'utf8' }).includes('not found')
}
