import { execFileSync, spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { installIfMissing } from './debian.ts'

/** The screen, a hand for its keyboard, and what the keyboard hook is linked with. */
const PACKAGES = ['xvfb', 'xdotool', 'libxtst6', 'libxt6', 'libxinerama1']

const KEYBOARD_HOOK = `node_modules/uiohook-napi/prebuilds/linux-${process.arch}/uiohook-napi.node`

export const WANTED = `a Linux machine with ${PACKAGES.join(', ')}`

export type VirtualScreen = {
  /** For the environment variable of the same name. */
  DISPLAY: string
  /** Presses real keys, moves the focus and tells where it is, in the words of `xdotool`. */
  act: (...words: string[]) => string
  close: () => void
}

export const installVirtualScreen = () => installIfMissing(isInstalled, ...PACKAGES)

/** A screen that nobody sees, for programs that need one. Null where there can be none. */
export async function openVirtualScreen(): Promise<VirtualScreen | null> {
  if (process.platform !== 'linux') return null
  installVirtualScreen()
  if (!isInstalled()) return null
  const screen = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1440x900x24', '-nolisten', 'tcp'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  const [number] = await once(screen.stdio[3]!, 'data')
  const DISPLAY = `:${String(number).trim()}`
  return {
    DISPLAY,
    act: (...words) => execFileSync('xdotool', words, { env: { ...process.env, DISPLAY }, encoding: 'utf8' }),
    close: () => screen.kill(),
  }
}

const isInstalled = () =>
  ['Xvfb', 'xdotool'].every((program) => !spawnSync(program, ['-help']).error) &&
  !spawnSync('ldd', [KEYBOARD_HOOK], { encoding: 'utf8' }).stdout.includes('not found')
