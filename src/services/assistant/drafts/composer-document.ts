import type { JSONContent } from '@tiptap/core'
import { countCodePoints } from '../stream/chat-errors'

/** A message while it is written: one paragraph of text, line breaks and at most one patient. */
export type ComposerDocument = JSONContent

export const MENTION = 'mention'

/** Stands for a name that is left out. */
const NAME_PLACE = '\uFFFC'
/** The blanks around it close up. Others keep their width: they may part the columns of a table. */
const CLOSED_UP = new RegExp(`(?<=[ \\t])${NAME_PLACE}[ \\t]+|${NAME_PLACE}`, 'g')

const LINE_END = /\r\n?|\n/

/** Nothing for an empty text: that is how an editor starts. */
export function textToComposerDoc(text: string | null | undefined): ComposerDocument | undefined {
  if (!text) return undefined
  const content = text
    .split(LINE_END)
    .flatMap((line, index) => [
      ...(index > 0 ? [{ type: 'hardBreak' }] : []),
      ...(line ? [{ type: 'text', text: line }] : []),
    ])
  return { type: 'doc', content: [{ type: 'paragraph', content }] }
}

export interface ComposerText {
  /** The patient that the message names. */
  patientId: number | null
  text: string
}

export function getComposerText(document: ComposerDocument, { withMention = true } = {}): ComposerText {
  const text = inlineOf(document)
    .map((node) => textOf(node, withMention))
    .join('')
  const mention = mentionsOf(document).at(-1)
  return {
    patientId: mention ? Number(mention.attrs?.id) : null,
    text: text.replaceAll(CLOSED_UP, '').trim(),
  }
}

function textOf({ type, text = '', attrs }: JSONContent, withMention: boolean): string {
  if (type === 'hardBreak') return '\n'
  if (type === MENTION) return withMention ? `@${attrs?.label}` : NAME_PLACE
  return text
}

/** Pasted lines may have become paragraphs. */
const inlineOf = ({ content = [] }: ComposerDocument): JSONContent[] =>
  content.flatMap(({ content = [] }, index) => [...(index > 0 ? [{ type: 'hardBreak' }] : []), ...content])

const mentionsOf = (document: ComposerDocument) => inlineOf(document).filter(({ type }) => type === MENTION)

export const hasMention = (document: ComposerDocument) => mentionsOf(document).length > 0

export const composerLength = (document: ComposerDocument) => countCodePoints(getComposerText(document).text)

/** One text after the other, each on lines of its own. Only the first patient stays one: a message names nobody else. */
export function joinDocuments(first: ComposerDocument, second: ComposerDocument): ComposerDocument {
  const added = hasMention(first) ? inlineOf(second).map(mentionToText) : inlineOf(second)
  const content = [...inlineOf(first), { type: 'hardBreak' }, ...added]
  return { type: 'doc', content: [{ type: 'paragraph', content }] }
}

const mentionToText = (node: JSONContent): JSONContent =>
  node.type === MENTION ? { type: 'text', text: textOf(node, true) } : node

export const isEmptyDocument = (document: ComposerDocument) => inlineOf(document).length === 0
