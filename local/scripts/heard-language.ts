import type { Language } from './consultation.ts'
import { plainWords } from './plain-words.ts'

// Small words that every few sentences of one language hold and the other language lacks.
const COMMON: Record<Language, Set<string>> = {
  en: new Set('the and is of it you that for with have on are i my this be was your we at to'.split(' ')),
  es: new Set('el la los las de que y en un una es por con su para lo me se del muy'.split(' ')),
}

/** The language heard most; null when there is nothing to tell it by. */
export function heardLanguage(texts: string[]): Language | null {
  const count = { en: 0, es: 0 }
  for (const word of plainWords(texts.join(' ')).split(' ')) {
    if (COMMON.en.has(word)) count.en += 1
    if (COMMON.es.has(word)) count.es += 1
  }
  if (count.en === 0 && count.es === 0) return null
  return count.es > count.en ? 'es' : 'en'
}
