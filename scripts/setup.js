// Plain JavaScript, because it runs before anything is installed.
// Installs the packages of the lock file when what is in node_modules differs from it.
import { spawnSync } from 'node:child_process'
import { copyFileSync, existsSync, readFileSync } from 'node:fs'

const [major, minor] = process.versions.node.split('.').map(Number)
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Halvend needs Node 20.19 or later; this is ${process.versions.node}.`)
  process.exit(1)
}

/** The lock file as it was when its packages were installed. */
const INSTALLED = 'node_modules/.installed-lock.json'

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
  copyFileSync('package-lock.json', INSTALLED)
}

/** npm's own list doesn't tell a package that suits no such system from one that is new. */
function isInstalled() {
  return (
    existsSync(INSTALLED) && readFileSync(INSTALLED, 'utf8') === readFileSync('package-lock.json', 'utf8')
  )
}
