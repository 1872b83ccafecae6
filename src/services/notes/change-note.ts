import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { notesApi, type NoteAddress } from './api'
import { applyNoteToVisitCache, refreshNoteRevisions, refreshVisitOfNote } from './note-cache'
import type { NoteRecord } from './records'

type Extras<Name extends keyof typeof notesApi> = MutationExtras<
  Awaited<ReturnType<(typeof notesApi)[Name]>>,
  Parameters<(typeof notesApi)[Name]>[0]
>

async function noteWritten(note: NoteRecord, address: NoteAddress) {
  await applyNoteToVisitCache(address.visitId, note)
  refreshNoteRevisions(address)
}

export const useUpdateNoteSections = (extras?: Extras<'updateNoteSections'>) =>
  useDomainMutation(notesApi.updateNoteSections, { onSuccess: noteWritten }, extras)

export const useUpdateNoteBody = (extras?: Extras<'updateNoteBody'>) =>
  useDomainMutation(notesApi.updateNoteBody, { onSuccess: noteWritten }, extras)

export const useRestoreNoteRevision = (extras?: Extras<'restoreRevision'>) =>
  useDomainMutation(notesApi.restoreRevision, { onSuccess: noteWritten }, extras)

export const useTranslateNote = (extras?: Extras<'translateNote'>) =>
  useDomainMutation(
    notesApi.translateNote,
    {
      onSuccess: (_, { outputLanguage, ...address }) => {
        track(ANALYTICS_EVENT.NOTE_TRANSLATED, {
          visit_id: address.visitId,
          note_id: address.noteId,
          target_language: outputLanguage,
        })
        refreshVisitOfNote(address)
        refreshNoteRevisions(address)
      },
    },
    extras,
  )

export const useDeleteNote = (extras?: Extras<'deleteNote'>) =>
  useDomainMutation(notesApi.deleteNote, { onSuccess: (_, address) => refreshVisitOfNote(address) }, extras)

export const useProposeNoteEdits = (extras?: Extras<'proposeEdits'>) =>
  useDomainMutation(notesApi.proposeEdits, {}, extras)
