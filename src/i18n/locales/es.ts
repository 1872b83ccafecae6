/** The Spanish texts. None yet: a key that this table lacks is answered in English. */
export const ES_TRANSLATIONS = {}
