import { useEffect, useState } from 'react'
import { usePatientFileUploads, type PatientFileUpload } from '@/services/file-upload'
import type { usePatientFiles } from '@/services/patient-files'

/** With more files than this at once, their number is shown above the list. */
const FEW_FILES = 5

/** The files on their way to the patient, until the list holds them. `readingCount` files are being read. */
export function useWorkspaceUploads(
  patientId: number,
  { data: list, isFetching, isError }: ReturnType<typeof usePatientFiles>,
  readingCount: number,
) {
  const { items, upload, retry, remove } = usePatientFileUploads(patientId)
  const listedIds = new Set(list?.data.map(({ id }) => id))
  const isListed = (item: PatientFileUpload) => item.status === 'done' && listedIds.has(item.result.id)

  // Once the list was read again, a saved file that it lacks stands further down or was removed.
  const isListBehind = isFetching || isError
  const goneIds = items
    .filter((item) => item.status === 'done' && !isListBehind && !isListed(item))
    .map(({ localId }) => localId)
  useEffect(() => {
    for (const localId of goneIds) remove(localId)
  })

  const pending = items.filter((item) => !isListed(item) && !goneIds.includes(item.localId))
  const failedCount = pending.filter(({ status }) => status === 'error').length
  const processingCount = readingCount + pending.length - failedCount

  const [givenCount, setGivenCount] = useState(0)
  if (processingCount === 0 && givenCount > 0) setGivenCount(0)

  return {
    pending,
    failedCount,
    processingCount,
    isBulk: givenCount > FEW_FILES,
    /** The upload that brought a file of the list. */
    uploadOf: (fileId: string) => items.find((item) => item.status === 'done' && item.result.id === fileId),
    add: (files: readonly File[]) => {
      upload(files)
      setGivenCount((count) => count + files.length)
    },
    retry,
    remove,
  }
}
