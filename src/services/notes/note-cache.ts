import { queryClient } from '@/config/queries/query-client'
import { visitQueries } from '@/services/visits'
import type { NoteAddress } from './api'
import { noteKeys } from './queries'
import type { NoteRecord } from './records'

/** Shows a note as it was just written, whatever older copy of the visit is still on its way. */
export async function applyNoteToVisitCache(visitId: number, written: NoteRecord) {
  const { queryKey } = visitQueries.detail(visitId)
  const wasFetching = queryClient.isFetching({ queryKey }) > 0
  await queryClient.cancelQueries({ queryKey })
  const { body = null, sections, outputLanguage } = written
  queryClient.setQueryData(
    queryKey,
    (visit) =>
      visit && {
        ...visit,
        notes: visit.notes.map((note) =>
          note.id === written.id ? { ...note, body, sections, outputLanguage } : note,
        ),
      },
  )
  if (wasFetching) void queryClient.invalidateQueries({ queryKey })
}

export const refreshNoteRevisions = (address: NoteAddress) =>
  void queryClient.invalidateQueries({ queryKey: noteKeys.revisions(address) })

export const refreshVisitOfNote = ({ visitId }: Pick<NoteAddress, 'visitId'>) =>
  void queryClient.invalidateQueries({ queryKey: visitQueries.detail(visitId).queryKey })

export const markNoteRated = ({ visitId, noteId }: NoteAddress) =>
  void queryClient.setQueryData(
    visitQueries.detail(visitId).queryKey,
    (visit) =>
      visit && {
        ...visit,
        notes: visit.notes.map((note) => (note.id === noteId ? { ...note, isRated: true } : note)),
      },
  )
