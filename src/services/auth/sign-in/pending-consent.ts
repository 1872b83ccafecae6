import { z } from 'zod'
import { normalizeEmail } from '@/utils/texts/email-address'
import { readLocalJson, removeLocal, writeLocal } from '@/utils/storage/local-storage'

/**
 * What somebody agreed to at sign-up, kept while their e-mail address waits for its confirmation. The computer
 * may be shared, so the record says whose it is: another person's sign-in neither sends nor removes it.
 */

const STORAGE_KEY = 'halvend.pending-baa-acceptance'

/** What an account needs. Another agreement begins here; the compiler names the rest. */
export const CONSENTS = ['termsAccepted', 'baaAccepted'] as const
export type Consent = (typeof CONSENTS)[number]

export interface PendingBaaAcceptance extends Record<Consent, boolean> {
  companyName: string | null
}

export function savePendingBaaAcceptance(consent: PendingBaaAcceptance, email: string) {
  writeLocal(STORAGE_KEY, JSON.stringify({ ...consent, email }))
}

/** `signingIn` is the address of whoever signs in, where that is known. */
export function readPendingBaaAcceptance(signingIn?: string): PendingBaaAcceptance | undefined {
  const stored = readStored()
  if (!stored || isSomebodyElses(stored, signingIn)) return undefined
  const { baaAccepted, companyName, termsAccepted } = stored
  return {
    baaAccepted: baaAccepted !== false,
    companyName: typeof companyName === 'string' ? companyName : null,
    termsAccepted: termsAccepted === true,
  }
}

export function clearPendingBaaAcceptance(signingIn?: string) {
  if (!isSomebodyElses(readStored(), signingIn)) removeLocal(STORAGE_KEY)
}

const storedSchema = z.record(z.string(), z.unknown())
const readStored = () => readLocalJson(STORAGE_KEY, storedSchema)

/** Records of earlier versions name nobody. */
const isSomebodyElses = (stored: { email?: unknown } | undefined, signingIn: string | undefined) =>
  typeof stored?.email === 'string' &&
  signingIn !== undefined &&
  normalizeEmail(stored.email) !== normalizeEmail(signingIn)
