// Installs the packages of package-lock.json when they are missing or of another version. Plain
// JavaScript without imports of packages, since it runs on a fresh clone.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'

const root = new URL('../', import.meta.url)
const packagesOf = (path) => JSON.parse(readFileSync(new URL(path, root), 'utf8')).packages

function isComplete() {
  const record = 'node_modules/.package-lock.json'
  if (!existsSync(new URL(record, root))) return false
  const installed = packagesOf(record)
  return Object.entries(packagesOf('package-lock.json')).every(
    ([path, { version, optional }]) => !path || optional || installed[path]?.version === version,
  )
}

if (Number.parseInt(process.versions.node, 10) < 20) {
  console.error(`Node 20 or later is needed; this is ${process.version}.`)
  process.exit(1)
}
if (!isComplete()) {
  console.log('Installing packages ...')
  const npm = spawnSync('npm', ['ci', '--no-audit', '--no-fund'], {
    cwd: root,
    stdio: 'inherit',
    shell: true,
  })
  if (npm.status !== 0) process.exit(npm.status ?? 1)
}
