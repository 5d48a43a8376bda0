// `npm run server`: a server to try the game against, see the README.
import { GameServer } from './GameServer'
import { openRecords, saveRecords } from './Records'
import { serve } from './serve'

const port = Number(process.env.PORT ?? 8090)
const file = process.env.DATA ?? 'server.json'
/**
 * The first run writes fresh keys to the file and later runs read them back, so the settings
 * printed below keep their keys across restarts.
 */
const records = openRecords(file)
/**
 * The callback writes the same object that the server holds, so changes made in place reach the
 * file.
 */
const server = new GameServer(records, () => saveRecords(file, records))

serve(server).listen(port, () => {
  console.log(`The server listens on port ${port} and keeps its accounts in ${file}. The game for it:\n`)
  const settings = {
    SERVER_URL: `http://localhost:${port}/`,
    SERVER_KEY: records.key,
    SERVER_SIGN_KEY: records.signKey,
  }
  const line = Object.entries(settings).map(([name, value]) => `${name}=${value}`)
  console.log(`${line.join(' ')} npm start`)
})
