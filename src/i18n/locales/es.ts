type Texts = { [key: string]: string | Texts }

const files = import.meta.glob<Texts>('./es/*.json', { eager: true, import: 'default' })

/**
 * The Spanish texts, by namespace. No screen shows them: session replays take them for texts of our own, so that
 * what they say stays readable there. A key that this table lacks has no Spanish text on purpose.
 */
export const ES_TRANSLATIONS: Texts = Object.fromEntries(
  Object.entries(files).map(([path, texts]) => [path.replace(/^.*\/|\.json$/g, ''), texts]),
)
