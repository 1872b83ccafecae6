import { SIGNED_IN_TEXTS } from './locales/en-signed-in'
import { LANGUAGE, texts } from './translate'

// Imported before the signed-in screens, some of which read texts while they load.
texts.addResourceBundle(LANGUAGE, 'translation', SIGNED_IN_TEXTS, true)
