import { GUEST_TEXTS } from './en-guest'
import { SIGNED_IN_TEXTS } from './en-signed-in'

/** Every English text, by namespace. */
export const EN_TRANSLATIONS = { ...GUEST_TEXTS, ...SIGNED_IN_TEXTS }
