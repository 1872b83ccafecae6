import { cpSync, existsSync } from 'node:fs'
import { join } from 'node:path'
import type { Release } from './release.ts'

const PACKAGES = 'node_modules'
const HOOK = 'uiohook-napi'

/** The one package that stays one: the system loads its program into the application, and each system has its own. */
export function shipKeyboardHook(
  { platform, arch }: Pick<Release, 'platform' | 'arch'>,
  application: string,
) {
  const program = join(HOOK, 'prebuilds', `${platform}-${arch}`)
  if (!existsSync(join(PACKAGES, program, `${HOOK}.node`))) {
    throw new Error(
      `Without ${join(PACKAGES, program)} nobody could dictate into other programs: npm ci brings it.`,
    )
  }
  const parts = ['package.json', 'LICENSE', 'dist'].map((name) => join(HOOK, name))
  for (const path of [program, ...parts, 'node-gyp-build']) {
    cpSync(join(PACKAGES, path), join(application, PACKAGES, path), { recursive: true })
  }
}

/**
 * It contains a library under the LGPL, whose users may put their own version in its place. So its source lies beside
 * the application, with the licenses and a notice that says how.
 */
export function shipKeyboardHookSource(resources: string) {
  for (const name of ['LICENSE', 'package.json', 'binding.gyp', 'src', 'libuiohook'])
    cpSync(join(PACKAGES, HOOK, name), join(resources, 'keyboard-hook', name), { recursive: true })
}
