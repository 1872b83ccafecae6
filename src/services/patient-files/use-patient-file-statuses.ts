import { useQuery } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { isNotFoundError } from '@/config/backend/api'
import { patientFileQueries } from './queries'
import { isBeingRead, nextStatusPoll, withStatuses } from './reading-progress'
import type { PatientFileStatus } from './records'

/** The files with what the backend says of them now, for as long as it reads one of them. */
export function usePatientFileStatuses<File extends PatientFileStatus>(
  patientId: number,
  files: readonly File[],
) {
  const fileIds = files.map(({ id }) => id)
  const watched = fileIds.join()
  const startRef = useRef<{ watched: string; since: number }>(null)
  useEffect(() => {
    startRef.current = { watched, since: Date.now() }
  }, [watched, startRef])

  const isAnyRead = files.some(isBeingRead)
  const query = useQuery({
    ...patientFileQueries.statuses({ patientId, fileIds }),
    enabled: isAnyRead,
    staleTime: 0,
    refetchInterval: ({ state }) => {
      const left = lay(files, state)
      return nextStatusPoll(
        left.files.filter(({ id }) => !left.removedIds.has(id)),
        startRef.current ? Date.now() - startRef.current.since : 0,
      )
    },
  })
  // Once nothing is being read, the files themselves know better than an answer from before.
  const latest = isAnyRead ? query : { data: undefined, error: null }
  return { ...lay(files, latest), isAnswered: query.data !== undefined || isNotFoundError(query.error) }
}

type Answer = { data: PatientFileStatus[] | undefined; error: Error | null }

function lay<File extends PatientFileStatus>(files: readonly File[], { data, error }: Answer) {
  const known = new Set(isNotFoundError(error) ? [] : (data ?? files).map(({ id }) => id))
  const removedIds = new Set(files.flatMap(({ id }) => (known.has(id) ? [] : [id])))
  return { files: withStatuses(files, data ?? []), removedIds }
}
