import { execFileSync, spawnSync } from 'node:child_process'

/** Installs what a machine lacks for the tests, where that needs nobody's answer: on Debian, as root or with sudo. */
export function installPackages(...packages: string[]): void {
  const isRoot = process.getuid?.() === 0
  const hasApt = process.platform === 'linux' && spawnSync('apt-get', ['--version']).status === 0
  if (!hasApt || !(isRoot || spawnSync('sudo', ['-n', 'true']).status === 0)) return
  console.log(`Installing ${packages.join(', ')}…`)
  const apt = (...args: string[]) =>
    execFileSync(isRoot ? 'apt-get' : 'sudo', [...(isRoot ? [] : ['apt-get']), ...args], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    })
  apt('update', '-qq')
  apt('install', '-y', '-qq', ...packages)
}

/** For what tests can do without: not every Linux has it, and they say what they miss. */
export function installIfMissing(find: () => unknown, ...packages: string[]): void {
  if (find()) return
  try {
    installPackages(...packages)
  } catch {
    // Said below.
  }
  if (!find()) console.log(`This machine has no ${packages.join(', ')}.`)
}
