/*
 * Encrypts text with AES-256-GCM and gives it back from one self-contained buffer. Both directions
 * read the same key file in the home folder, which the first use creates. The asynchronous forms
 * do the synchronous work and only wrap its answer in a promise.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { SafeStorage } from 'electron'
import { app } from './app.ts'
import type { StandsFor } from './stands-for.ts'

const ALGORITHM = 'aes-256-gcm'
const IV_BYTES = 12
const TAG_BYTES = 16

/** Stands for the system's keychain, and outlives a restart as that does. */
function key(): Buffer {
  const file = join(app.getPath('home'), 'keychain')
  // Written only when absent, because a new key would leave everything encrypted earlier
  // unreadable.
  if (!existsSync(file)) writeFileSync(file, randomBytes(32), { mode: 0o600 })
  return readFileSync(file)
}

function encryptString(text: string): Buffer {
  const iv = randomBytes(IV_BYTES)
  const cipher = createCipheriv(ALGORITHM, key(), iv)
  const encrypted = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()])
  // Bytes 0 to 11 are the IV, 12 to 27 the tag, and the text begins at 28; decryptString cuts at
  // the same places.
  return Buffer.concat([iv, cipher.getAuthTag(), encrypted])
}

function decryptString(bytes: Buffer): string {
  const decipher = createDecipheriv(ALGORITHM, key(), bytes.subarray(0, IV_BYTES))
  decipher.setAuthTag(bytes.subarray(IV_BYTES, IV_BYTES + TAG_BYTES))
  // final throws when the tag does not match, so altered bytes or another key give an error.
  return decipher.update(bytes.subarray(IV_BYTES + TAG_BYTES), undefined, 'utf8') + decipher.final('utf8')
}

export const safeStorage = {
  isEncryptionAvailable: () => true,
  isAsyncEncryptionAvailable: async () => true,
  encryptString,
  decryptString,
  encryptStringAsync: async (text: string) => encryptString(text),
  decryptStringAsync: async (bytes: Buffer) => ({ result: decryptString(bytes), shouldReEncrypt: false }),
} satisfies StandsFor<SafeStorage>
