import { createHash } from 'node:crypto'
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { defineConfig, type Plugin } from 'vite'

const RESOURCES = 'public/res'

/** Another one for other resources, so that nobody keeps old ones with a new game. */
function resourceVersion(): string {
  const hash = createHash('md5')
  for (const entry of readdirSync(RESOURCES, { recursive: true, withFileTypes: true })) {
    if (entry.isFile()) hash.update(entry.name).update(readFileSync(`${entry.parentPath}/${entry.name}`))
  }
  return hash.digest('hex').slice(0, 8)
}

// Read by the game as `import.meta.env.VITE_VERSION`, by index.html as %VITE_VERSION%.
process.env.VITE_VERSION = resourceVersion()
// The server that the game is built for, if any.
for (const name of ['SERVER_URL', 'SERVER_KEY', 'SERVER_SIGN_KEY', 'BACK_OFFICE_URL']) {
  process.env[`VITE_${name}`] = process.env[name] ?? ''
}

/** Servers pack texts on their way, but not models, which become a third smaller. The game unpacks them. */
const packModels: Plugin = {
  name: 'pack-models',
  writeBundle({ dir }) {
    const folder = `${dir}/res/3d`
    for (const file of readdirSync(folder)) {
      writeFileSync(`${folder}/${file}`, gzipSync(readFileSync(`${folder}/${file}`)))
    }
  },
}

/** Below here the build gives names that change with what they hold. */
const ASSETS = '/assets/'
const KEPT_S = 365 * 24 * 3600

/** What bears its version in its address never changes: nobody asks for it twice. */
const keepForGood: Plugin = {
  name: 'keep-for-good',
  configurePreviewServer({ middlewares }) {
    middlewares.use(({ url = '' }, reply, next) => {
      if (url.includes('?v=') || url.includes(ASSETS)) {
        reply.setHeader('Cache-Control', `public, max-age=${KEPT_S}, immutable`)
      }
      next()
    })
    // What is missing may come yet.
    return () => {
      middlewares.use((_, reply, next) => {
        reply.removeHeader('Cache-Control')
        next()
      })
    }
  },
}

export default defineConfig({
  // A file that is missing answers 404, not with the page.
  appType: 'mpa',
  base: './',
  plugins: [packModels, keepForGood],
  build: { target: 'safari15', chunkSizeWarningLimit: 2000 },
})
