import { z } from 'zod'

/** What the browsers' own e-mail fields take. Zod's usual check is stricter: it refuses `obs&gyn@clinic.example`. */
export const emailAddressSchema = (error?: string) => z.email({ pattern: z.regexes.html5Email, error })

const WITH_ENDING = new RegExp(`(?=.*@.*\\.[^.]{2,}$)${z.regexes.html5Email.source}`)

/** An address that nobody has signed in with yet. Nobody is reached at `anna@gmail`, which browsers take. */
export const newEmailAddressSchema = (error?: string) => z.email({ pattern: WITH_ENDING, error })

/** Two addresses that differ in nothing but capitals are one. */
export const normalizeEmail = (email: string) => email.trim().toLowerCase()
