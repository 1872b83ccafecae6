import { expect, test } from 'vitest'
import { EN_TRANSLATIONS } from './en'
import { ES_TRANSLATIONS } from './es'

const english = new Map(textsOf(EN_TRANSLATIONS))
const spanish = new Map(textsOf(ES_TRANSLATIONS))

test.each([
  ['English', english],
  ['Spanish', spanish],
])('%s texts are whole: no blanks around them, plural forms in pairs, tags closed', (_, texts) => {
  const faults = [...texts].flatMap(([key, text]) => [
    ...(text.trim() === text && text !== '' ? [] : [`${key} has blanks around it`]),
    ...(texts.has(otherForm(key)) ? [] : [`${key} lacks its other plural form`]),
    ...(/<(\w+)>(?![^<]*<\/\1>)/.test(text) ? [`${key} has a tag that stays open`] : []),
  ])
  expect(faults).toEqual([])
})

test('a Spanish text says what its English twin says, with the same values and links', () => {
  const strangers = [...spanish].filter(([key, text]) => marksOf(text) !== marksOf(english.get(key)))
  expect(strangers).toEqual([])
})

function textsOf(table: object, path = ''): [key: string, text: string][] {
  return Object.entries(table).flatMap(([name, entry]: [string, string | object]) =>
    typeof entry === 'string' ? [[path + name, entry]] : textsOf(entry, `${path}${name}.`),
  )
}

function otherForm(key: string): string {
  return key.replace(/_(one|other|zero)$/, (_, form) => (form === 'other' ? '_one' : '_other'))
}

/** The placeholders and tags of a text, in any order. */
function marksOf(text: string | undefined): string | undefined {
  return text
    ?.match(/\{\w+\}|<\/?\w+>/g)
    ?.toSorted()
    .join(' ')
}
