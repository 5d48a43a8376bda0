/*
 * Builds the game into `dist`, serves it and prints the addresses to open.
 */
import { serveGame } from './serveGame'

const port = Number(process.env.PORT ?? 8080)
const { address, network } = await serveGame({ outDir: 'dist', port, open: true })
console.log(`\nThe game is at ${address}`)
for (const url of network) console.log(`On a phone in the same network: ${url}`)
