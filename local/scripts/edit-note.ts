import type { Language } from './consultation.ts'
import { translate } from './translate-note.ts'

export type Block = { id: string; section?: string | null; text: string }

export type Annotation = {
  id: string
  instruction: string
  target: 'note' | 'fragment' | 'line'
  block_ids: string[]
  quotes?: { block_id: string; text: string }[]
}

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

/** Proposes edits for what an instruction asks: "shorter", "delete", "add …", "in Spanish", or other words. */
export function proposeEdits(annotations: Annotation[], blocks: Block[]): NoteEdit[] {
  const changes = annotations.flatMap((annotation) =>
    changesFor(annotation, blocks).map((change) => ({ ...change, annotation_ids: [annotation.id] })),
  )
  return changes.map((change, index) => ({ id: `e${index + 1}`, ...change }))
}

function changesFor({ instruction, target, block_ids, quotes = [] }: Annotation, blocks: Block[]): Change[] {
  const named = target === 'note' ? blocks.filter(isText) : blocks.filter(({ id }) => block_ids.includes(id))
  const [first] = named
  const last = named.at(-1)
  if (!first || !last) return []

  const addition = /^\s*(?:please )?(?:add|agrega|añade)\s+(?:that\s+|que\s+)?(.+?)\.?\s*$/is.exec(
    instruction,
  )?.[1]
  if (addition) return [{ block_id: last.id, op: 'insert_after', text: `${capital(addition)}.` }]

  const quoted = (block: Block) => quotes.find(({ block_id }) => block_id === block.id)?.text
  const language = /spanish|español/i.test(instruction)
    ? 'es'
    : /english|inglés/i.test(instruction)
      ? 'en'
      : null
  if (language) return replaceAll(named, ({ text }) => translate(text, language))
  if (/delete|remove|elimina|borra|quita/i.test(instruction)) {
    return (target === 'note' ? [last] : named).map((block) => withoutQuote(block, quoted(block)))
  }
  if (/short|brief|concise|corto|breve/i.test(instruction))
    return replaceAll(named, ({ text }) => shorten(text))
  return replaceAll([first], ({ text }) => reword(text))
}

/** Headings are named like the section they open. */
function isText({ section, text }: Block): boolean {
  return text !== section || text.length > HEADING_TEXT_LENGTH
}

function replaceAll(blocks: Block[], toText: (block: Block) => string): Change[] {
  return blocks
    .map((block) => ({ block, text: toText(block) }))
    .filter(({ block, text }) => text !== block.text)
    .map(({ block, text }) => ({ block_id: block.id, op: 'replace', text }))
}

function withoutQuote(block: Block, quote: string | undefined): Change {
  const rest = quote ? block.text.replace(quote, '').replaceAll(/\s+/g, ' ').trim() : ''
  return rest && rest !== block.text
    ? { block_id: block.id, op: 'replace', text: rest }
    : { block_id: block.id, op: 'delete', text: null }
}

/** Keeps the first sentence, or what stands before the first pause of a long one. */
function shorten(text: string): string {
  const [first = text] = text.split(/(?<=[.!?])\s+(?=\p{Lu})/u)
  if (first.length < text.length || first.split(' ').length < LONG_TEXT_WORDS) return first
  const [start = first] = first.split(/[,;:] /)
  return start.length < first.length ? `${start}.` : first
}

const WORDINGS: Record<Language, [RegExp, string][]> = {
  en: [
    [/\breports\b/i, 'describes'],
    [/\bdenies\b/i, 'has had no'],
    [/\bmg daily\b/i, 'mg every day'],
    [/^No /, 'There were no '],
  ],
  es: [
    [/\brefiere\b/i, 'describe'],
    [/\bniega\b/i, 'no ha tenido'],
    [/^Sin /, 'No hubo '],
  ],
}

function reword(text: string): string {
  const wording = [...WORDINGS.en, ...WORDINGS.es].find(([pattern]) => pattern.test(text))
  return wording ? text.replace(...wording) : `${text.replace(/\.$/, '')}, as discussed with the patient.`
}

const capital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)
