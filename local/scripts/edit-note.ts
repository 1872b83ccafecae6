/*
 * Turns free-text instructions about a note into a list of proposed edits, without changing the
 * blocks themselves. For each annotation `changesFor` picks the blocks it is about and lets the
 * first matching pattern decide the kind of change. Apart from additions, changes run through
 * `replaceAll`, which compares old and new text: equal text gives no edit and empty text a
 * deletion. Patterns and word lists cover English and Spanish.
 */
import type { Language } from './consultation.ts'
import { plainWords } from './plain-words.ts'
import { translate } from './translate-note.ts'

export type Block = { id: string; section?: string | null; text: string }

export type Annotation = {
  id: string
  instruction: string
  target: 'note' | 'fragment' | 'line'
  block_ids: string[]
  quotes?: { block_id: string; text: string }[]
}

/**
 * `text` is null for a deletion. For `insert_after` it is the new text, and `block_id` names the
 * block that it follows.
 */
export type NoteEdit = {
  id: string
  block_id: string
  op: 'replace' | 'delete' | 'insert_after'
  text: string | null
  annotation_ids: string[]
}

type Change = Pick<NoteEdit, 'block_id' | 'op' | 'text'>

const HEADING_TEXT_LENGTH = 30
const LONG_TEXT_WORDS = 12

const ADDITION = /^\s*(?:please )?(?:add|agrega|añade)\s+(?:that\s+|que\s+)?(.+?)\.?\s*$/is
const EXCHANGE =
  /^\s*(?:please )?(?:change|replace|correct|cambia|reemplaza|corrige)\s+(.+?)\s+(?:to|with|by|por|a)\s+(.+?)\.?\s*$/is
const REMOVAL = /\b(?:delete|remove|drop|leave out|take out|elimina|borra|quita)\b(.*)/is
const SHORTER = /short|brief|concise|corto|breve/i

/** Proposes edits for what an instruction asks: "shorter", "remove …", "replace … with …", "add …", "in Spanish". */
export function proposeEdits(annotations: Annotation[], blocks: Block[]): NoteEdit[] {
  // Each annotation is worked out on the original blocks, not on the result of the one before, so
  // two that touch the same block give two separate edits.
  const changes = annotations.flatMap((annotation) =>
    changesFor(annotation, blocks).map((change) => ({ ...change, annotation_ids: [annotation.id] })),
  )
  // Numbered after flattening, so ids are unique over all annotations.
  return changes.map((change, index) => ({ id: `e${index + 1}`, ...change }))
}

function changesFor(annotation: Annotation, blocks: Block[]): Change[] {
  const { instruction, target, block_ids } = annotation
  // For a whole note `block_ids` is ignored and headings are left out; otherwise a heading can be
  // changed when it is named.
  const named = target === 'note' ? blocks.filter(isText) : blocks.filter(({ id }) => block_ids.includes(id))
  const last = named.at(-1)
  if (!last) return []

  // The order of the cases matters. Additions and exchanges must start the instruction, while a
  // removal word counts anywhere, so "replace drop with fall" has to be tried as an exchange
  // first.
  const [, addition] = ADDITION.exec(instruction) ?? []
  // The pattern leaves out a final full stop and this puts one back: "add that she smokes."
  // becomes "She smokes."
  if (addition) return [{ block_id: last.id, op: 'insert_after', text: `${capital(addition)}.` }]
  const [, old, replacement] = EXCHANGE.exec(instruction) ?? []
  if (old && replacement) return replaceAll(named, (text) => exchange(text, old, replacement))
  const [, object] = REMOVAL.exec(instruction) ?? []
  // A bare "remove" gives an empty object, which is still a removal; only undefined means that the
  // pattern did not match.
  if (object !== undefined) return remove(object, named, annotation)
  const language = languageOf(instruction)
  if (language) return replaceAll(named, (text) => translate(text, language))
  return replaceAll(named, SHORTER.test(instruction) ? shorten : reword)
}

/** Headings are named like the section they open. */
function isText({ section, text }: Block): boolean {
  // A block equal to its section is a heading only up to 30 characters; one without a section
  // counts as text.
  return text !== section || text.length > HEADING_TEXT_LENGTH
}

function languageOf(instruction: string): Language | undefined {
  if (/spanish|español/i.test(instruction)) return 'es'
  return /english|inglés/i.test(instruction) ? 'en' : undefined
}

/** The editor keeps the words of an item in a paragraph. */
function inParagraph(text: string, change: (words: string) => string): string {
  // Splits off an enclosing `<p>` and `</p>`, so that patterns tied to the start of the text see
  // its words. When the change leaves nothing, the tags are dropped too, and the empty result
  // becomes a deletion.
  const [, start = '', words = '', end = ''] = /^(<p>)?(.*?)(<\/p>)?$/s.exec(text) ?? []
  const changed = change(words)
  return changed && start + changed + end
}

/** What is left without a word goes. */
function replaceAll(blocks: Block[], change: (words: string) => string): Change[] {
  return blocks
    .map((block) => ({ block, text: inParagraph(block.text, change) }))
    .filter(({ block, text }) => text !== block.text)
    .map(({ block, text }) =>
      text ? { block_id: block.id, op: 'replace', text } : { block_id: block.id, op: 'delete', text: null },
    )
}

/**
 * Goes through `plainWords` like the instruction it is compared with, so both have the same form.
 */
const FILLERS = new Set(
  plainWords(
    'a about all any anything please the this that these those it them everything mention mentions of from in ' +
      'note line lines sentence sentences part paragraph item words text selection ' +
      'el la los las lo esto esta este eso todo toda de del sobre en nota linea frase parte parrafo texto',
  ).split(' '),
)

/** "Remove the ibuprofen" takes out each sentence about it; "remove this" means what was selected. */
function remove(object: string, named: Block[], { target, quotes = [] }: Annotation): Change[] {
  const about = plainWords(object)
    .split(' ')
    .filter((word) => word && !FILLERS.has(word))
  // A sentence must contain all the words. With no words left `every` is true for any sentence,
  // which is why the length is checked before `without` is used.
  const isAbout = (sentence: string) => about.every((word) => plainWords(sentence).includes(word))
  const without = (text: string) =>
    sentencesOf(text)
      .filter((sentence) => !isAbout(sentence))
      .join(' ')
  if (about.length > 0) return replaceAll(named, without)
  // "Remove this" on a whole note names nothing in particular, so it proposes nothing rather than
  // emptying the note.
  if (target === 'note') return []
  return named.flatMap((block) => {
    // A block without a quote counts as selected whole and is deleted; with one, only the quoted
    // words go.
    const quote = quotes.find(({ block_id }) => block_id === block.id)?.text ?? block.text
    return replaceAll([block], (text) => (quote === block.text ? '' : withoutWords(text, quote)))
  })
}

/**
 * Takes out the first occurrence only, then closes the gap it leaves.
 */
const withoutWords = (text: string, words: string) => text.replace(words, '').replaceAll(/\s+/g, ' ').trim()

/**
 * Splits only before a capital letter, so "approx. two weeks" stays in one piece.
 */
const sentencesOf = (text: string) => text.split(/(?<=[.!?])\s+(?=\p{Lu})/u)

/**
 * Special characters are escaped so that "(10 mg)" is found literally, and the replacement comes
 * from a function so that a `$` in it has no special meaning. Capitals are ignored in the search.
 */
const exchange = (text: string, old: string, replacement: string) =>
  text.replaceAll(
    new RegExp(old.replaceAll(/[$()*+./?[\\\]^{|}]/g, String.raw`\$&`), 'giu'),
    () => replacement,
  )

/** Keeps the first sentence, or what stands before the first pause of a long one. */
function shorten(text: string): string {
  const [first = text] = sentencesOf(text)
  // A single sentence under 12 words comes back unchanged and so gives no edit. A longer one is
  // cut at its first comma, semicolon or colon that has a space after it, and gets a full stop.
  if (first.length < text.length || first.split(' ').length < LONG_TEXT_WORDS) return first
  const [start = first] = first.split(/[,;:] /)
  return start.length < first.length ? `${start}.` : first
}

// Each says the same in other words.
const WORDINGS: [RegExp, string][] = [
  [/\breports\b/i, 'describes'],
  [/\bdenies\b/i, 'has had no'],
  [/\bmg daily\b/i, 'mg every day'],
  [/^No /, 'There were no '],
  [/\brefiere\b/i, 'describe'],
  [/\bniega\b/i, 'no ha tenido'],
  [/^Sin /, 'No hubo '],
]

function reword(text: string): string {
  // Only the first wording that fits is used, and only at its first place in the text. When none
  // fits, the text stays as it is and no edit is proposed.
  const wording = WORDINGS.find(([pattern]) => pattern.test(text))
  return wording ? text.replace(...wording) : text
}

const capital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)
