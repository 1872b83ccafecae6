import { z } from 'zod'
import { listOf } from '@/config/backend/answers'
import { isUserGone, onSuccession } from '@/services/auth'
import { tellBothStand, watchForLateSaves } from '@/services/autosave'
import { knownTextOf, type KnownText } from '@/services/autosave/records'
import { noteSchema, type Note } from '@/services/visits/records'
import { tabStorage } from '@/utils/storage/local-storage'
import type { AiEditOrigin, NoteAddress } from '../api'
import type { NoteChange } from '../content/apply-edits'
import { noteTextSchema, type NoteText } from './note-text'
import { StoredNote } from './stored-note'
import { takeOver } from './take-over'

/** When an edit has ended, and after a reload, the note is looked at until nothing can take the place of its text. */

const MEMORY_KEY = 'halvend:ended-note-edits'

export interface SentNote {
  visitId: number
  /** As it was when the edit began. */
  note: Note
  /** Null when nobody knows what is stored. */
  newest: NoteText | null
  known: KnownText<NoteText>
}

const sentNoteSchema: z.ZodType<SentNote> = z.object({
  visitId: z.number(),
  note: noteSchema,
  newest: noteTextSchema.nullable(),
  known: knownTextOf(noteTextSchema),
})

export interface NoteSave extends NoteAddress {
  change: NoteChange
  options?: AiEditOrigin
}

export interface NoteBackend {
  /** As it is stored at this moment; undefined when it is deleted. */
  readNote: (noteId: number) => Promise<Note | undefined>
  send: (save: NoteSave) => Promise<unknown>
}

/** By note: what has to stay stored of edits that are over, or whose page is left. */
const ended = new Map<number, SentNote>()
onSuccession(() => ended.clear())

/**
 * Until the note is edited again. That edit then looks after its own text. A reload goes on with it, if the note is
 * shown again.
 */
export async function keepStored(sent: SentNote, backend: NoteBackend) {
  const { note } = sent
  const stored = new StoredNote({ ...backend, ...sent })
  const isWanted = () => ended.get(note.id) === sent
  function keep(newest: NoteText | null) {
    sent = { ...sent, newest, known: stored.known }
    ended.set(note.id, sent)
    keepInTab(sent)
  }
  async function look() {
    const read = isWanted() && (await stored.read())
    if (!read || read === 'offline' || !sent.newest || !isWanted()) return
    const { text, isDisputed } = takeOver(sent.newest, read)
    if (isDisputed) tellBothStand()
    keep(text)
    await stored.write(text, [])
    if (isWanted()) keep(text)
  }
  keep(sent.newest)
  await watchForLateSaves(look, () => (isWanted() ? stored.looksAgainAfterMs() : null))
  if (isWanted()) takeEnded(note.id)
}

/** For an edit that begins: saves of the one before may still arrive in it. */
export function takeEnded(noteId: number): SentNote | undefined {
  const sent = ended.get(noteId)
  ended.delete(noteId)
  writeTab(readTab().filter((kept) => kept.note.id !== noteId))
  return sent
}

export const keepInTab = (sent: SentNote) =>
  writeTab([...readTab().filter(({ note }) => note.id !== sent.note.id), sent])

/** What a reload interrupted in this visit. */
export const interruptedIn = (visitId: number) =>
  readTab().filter((sent) => sent.visitId === visitId && !ended.has(sent.note.id))

export const forgetInTab = () => tabStorage.remove(MEMORY_KEY)

const readTab = () => tabStorage.readJson(MEMORY_KEY, listOf(sentNoteSchema)) ?? []
const writeTab = (sent: SentNote[]) => isUserGone() || tabStorage.write(MEMORY_KEY, JSON.stringify(sent))
