import { onSuccession } from '@/services/auth'
import { watchForLateSaves } from '@/services/autosave'
import type { Note } from '@/services/visits'
import { tabStorage } from '@/utils/local-storage'
import type { AiEditOrigin, NoteAddress } from '../api'
import type { NoteChange } from '../content/apply-edits'
import { noteHtmlToPlainText } from '../content/plain-text'
import { changedSections, textOfNote, type NoteText } from './note-text'
import { isTailoredNote } from '../records'

/** When an edit has ended, and after a reload, the stored note is compared with what was sent without an answer. */

const MEMORY_KEY = 'halvend:late-note-saves'

export interface SentNote {
  visitId: number
  noteId: number
  /** Null when nobody knows what is stored. */
  newest: NoteText | null
  /** Sent before it, without an answer. On a page that is left also what they were to replace. */
  older: readonly NoteText[]
}

export interface NoteSave extends NoteAddress {
  change: NoteChange
  options?: AiEditOrigin
}

export interface NoteBackend {
  /** As it is stored at this moment; undefined when it is deleted. */
  readNote: (noteId: number) => Promise<Note | undefined>
  send: (save: NoteSave) => Promise<unknown>
}

/** Null when the stored text is the newest, or somebody else's. */
export function changeBackToNewest(note: Note, { newest, older }: SentNote): NoteSave['change'] | null {
  if (!newest) return null
  const stored = textOfNote(note)
  if (isTailoredNote(note)) {
    const { body } = newest
    const isStored = (text: string) => noteHtmlToPlainText(text) === noteHtmlToPlainText(stored.body)
    return !isStored(body) && older.some((text) => isStored(text.body)) ? { body } : null
  }
  const sections = changedSections(stored.sections, newest.sections).filter(
    ({ id, content }) => content.trim() && older.some((text) => text.sections[id] === stored.sections[id]),
  )
  return sections.length > 0 ? { sections } : null
}

/** By note: what has to stay stored of edits that are over, or whose page is left. */
const ended = new Map<number, SentNote>()
onSuccession(() => ended.clear())

/**
 * Until the note is edited again. That edit then looks after its own text. A reload goes on with it, if the note is
 * shown again.
 */
export async function keepStored(sent: SentNote, { readNote, send }: NoteBackend) {
  const { visitId, noteId } = sent
  const isWanted = () => ended.get(noteId) === sent
  ended.set(noteId, sent)
  keepInTab(sent)
  await watchForLateSaves(async () => {
    const note = isWanted() ? await readNote(noteId) : undefined
    const change = note && changeBackToNewest(note, sent)
    if (change && isWanted()) await send({ visitId, noteId, change })
  })
  if (isWanted()) takeEnded(noteId)
}

/** For an edit that begins: saves of the one before may still arrive in it. */
export function takeEnded(noteId: number): SentNote | undefined {
  const sent = ended.get(noteId)
  ended.delete(noteId)
  writeTab(readTab().filter((kept) => kept.noteId !== noteId))
  return sent
}

export const keepInTab = (sent: SentNote) =>
  writeTab([...readTab().filter(({ noteId }) => noteId !== sent.noteId), sent])

/** What a reload interrupted in this visit. */
export const interruptedIn = (visitId: number) =>
  readTab().filter((sent) => sent.visitId === visitId && !ended.has(sent.noteId))

export const forgetInTab = () => tabStorage.remove(MEMORY_KEY)

const readTab = (): SentNote[] => JSON.parse(tabStorage.read(MEMORY_KEY) ?? '[]')
const writeTab = (sent: SentNote[]) => tabStorage.write(MEMORY_KEY, JSON.stringify(sent))
