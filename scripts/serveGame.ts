import { build, preview } from 'vite'
import { makeContent } from './content/makeContent'

interface Served {
  /** What to open on this machine. */
  address: string
  /** What another device in the same network can open. */
  network: string[]
  close(): Promise<void>
}

interface ServeOptions {
  outDir: string
  /** 0 takes a free one. */
  port: number
  /** Pages to build beside the game. */
  pages?: string[]
  /** Lets other devices in, a phone for instance. */
  open?: boolean
}

/** Builds the game and serves what was built. */
export async function serveGame({ outDir, port, pages = [], open = false }: ServeOptions): Promise<Served> {
  await makeContent()
  await build({
    logLevel: 'warn',
    build: { outDir, emptyOutDir: true, rolldownOptions: { input: ['index.html', ...pages] } },
  })
  const server = await preview({
    logLevel: 'warn',
    build: { outDir },
    preview: { port, strictPort: true, host: open ? true : '127.0.0.1' },
  })
  const urls = server.resolvedUrls
  const address = urls?.local[0]
  if (!address) throw new Error(`The server took port ${port} but has no address`)
  return { address, network: urls.network, close: () => server.close() }
}
