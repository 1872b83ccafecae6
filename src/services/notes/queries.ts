import { infiniteQueryOptions, queryOptions, useInfiniteQuery } from '@tanstack/react-query'
import { useDomainQuery } from '@/config/queries/domain-hooks'
import { createQueryKeys } from '@/config/queries/query-keys'
import { fetchNoteRevision, fetchNoteRevisions, type NoteAddress, type NoteRevisionAddress } from './api'
import type { NoteRevisionDetail } from './records'

// The notes of a visit are read with the visit.

export const noteKeys = createQueryKeys('notes', {
  revision: ({ visitId, noteId, revisionId }: NoteRevisionAddress) => [visitId, noteId, revisionId],
  revisions: ({ visitId, noteId }: NoteAddress) => [visitId, noteId],
})

const noteQueries = {
  revision: (address: NoteRevisionAddress) =>
    queryOptions<NoteRevisionDetail>({
      queryKey: noteKeys.revision(address),
      queryFn: ({ signal }) => fetchNoteRevision(address, { signal }),
    }),
  revisions: (address: NoteAddress) =>
    infiniteQueryOptions({
      queryKey: noteKeys.revisions(address),
      queryFn: ({ pageParam, signal }) => fetchNoteRevisions(address, pageParam, { signal }),
      initialPageParam: 1,
      getNextPageParam: ({ meta }, _, page) => (page < meta.lastPage ? page + 1 : undefined),
    }),
}

export const useNoteRevisions = (address: NoteAddress, extras?: { enabled?: boolean }) =>
  useInfiniteQuery({ ...noteQueries.revisions(address), ...extras })

export const useNoteRevision = (address: NoteRevisionAddress) => useDomainQuery(noteQueries.revision(address))
