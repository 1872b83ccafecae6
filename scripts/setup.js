// Plain JavaScript, because it runs before anything is installed.
// Installs the packages of the lock file when what is in node_modules differs from it.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'

const [major, minor] = process.versions.node.split('.').map(Number)
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Halvend needs Node 20.19 or later; this is ${process.versions.node}.`)
  process.exit(1)
}

process.chdir(new URL('..', import.meta.url).pathname)

if (!isInstalled()) {
  console.log('Installing packages…')
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) {
    console.error('The packages could not be installed; npm says why above.')
    process.exit(1)
  }
}

function isInstalled() {
  // npm writes down what it has put into node_modules, in the form of the lock file.
  const installedList = 'node_modules/.package-lock.json'
  if (!existsSync(installedList)) return false
  const wanted = readPackages('package-lock.json')
  const installed = readPackages(installedList)
  return Object.entries(wanted).every(
    ([path, { version, optional }]) =>
      path === '' || installed[path]?.version === version || (optional && !installed[path]),
  )
}

/** @returns {Record<string, { version: string, optional?: boolean }>} */
function readPackages(file) {
  return JSON.parse(readFileSync(file, 'utf8')).packages
}
