import { execFileSync } from 'node:child_process'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { tool } from './tools.ts'

const ENTITLEMENTS = fileURLToPath(
  new URL('../../../desktop/build-resources/entitlements.plist', import.meta.url),
)

type Credentials = {
  /** Of the developer certificate in the keychain. */
  identity?: string | undefined
  /** Under which the system's notary tool keeps the account. */
  notaryProfile?: string | undefined
}

/** Signs every program inside the bundle: macOS ends one at its start whose parts are not all signed. */
export async function signMac(bundle: string, folder: string, { identity, notaryProfile }: Credentials) {
  const { signAsync } = tool('@electron/osx-sign')
  // Without a certificate the signature holds, but says nothing of who made it.
  if (!identity) {
    await signAsync({
      app: bundle,
      identity: '-',
      identityValidation: false,
      optionsForFile: () => ({ entitlements: ENTITLEMENTS, hardenedRuntime: false, timestamp: 'none' }),
    })
    return
  }
  const optionsForFile = () => ({ entitlements: ENTITLEMENTS, hardenedRuntime: true })
  await signAsync({ app: bundle, identity, optionsForFile })
  if (notaryProfile) notarize(bundle, join(folder, 'notarize.zip'), notaryProfile)
}

function notarize(bundle: string, archive: string, profile: string): void {
  const run = (command: string, ...options: string[]) => execFileSync(command, options, { stdio: 'inherit' })
  run('ditto', '-c', '-k', '--keepParent', bundle, archive)
  run('xcrun', 'notarytool', 'submit', archive, '--keychain-profile', profile, '--wait')
  run('xcrun', 'stapler', 'staple', bundle)
}
