import { z } from 'zod'

/** What the browsers' own e-mail fields take. Zod's usual check is stricter: it refuses `obs&gyn@clinic.example`. */
export const emailAddressSchema = (error?: string) => z.email({ pattern: z.regexes.html5Email, error })

/** Two addresses that differ in nothing but capitals are one. */
export const normalizeEmail = (email: string) => email.trim().toLowerCase()
