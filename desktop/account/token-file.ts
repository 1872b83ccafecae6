import { existsSync, readFileSync, rmSync } from 'node:fs'
import type { SafeStorage } from 'electron'
import { replaceFile } from '../settings/replace-file'

interface TokenFileOptions {
  getPath: () => string
  /** By a key that the system keeps for this user. */
  encryption: Pick<SafeStorage, 'encryptStringAsync' | 'decryptStringAsync'>
}

/** The session of whoever is signed in, kept over restarts. Of a sign-in and a sign-out in one moment the later holds. */
export function createTokenFile({ getPath, encryption }: TokenFileOptions) {
  let latestChange = 0
  let storing: Promise<void> = Promise.resolve()

  async function write(token: string, change: number) {
    const encrypted = await encryption.encryptStringAsync(token)
    if (change === latestChange) replaceFile(getPath(), encrypted)
  }

  return {
    store(token: string): Promise<void> {
      latestChange += 1
      storing = write(token, latestChange)
      return storing
    },

    /** Windows ask as soon as they hear of a sign-in, when its token may still be on its way to the file. */
    async read(): Promise<string | null> {
      await storing.catch(() => {})
      if (!existsSync(getPath())) return null
      const change = latestChange
      const { result, shouldReEncrypt } = await encryption.decryptStringAsync(readFileSync(getPath()))
      // The token can be used even if it cannot be stored in its new encryption.
      if (shouldReEncrypt) await write(result, change).catch(() => {})
      return result
    },

    remove() {
      latestChange += 1
      rmSync(getPath(), { force: true })
    },
  }
}
