/*
 * Connects the drop area and the upload rows to the state that the provider around the record
 * holds. New files go in through `upload` and come back as items of the same context, so nothing
 * is lost here on unmounting.
 */
import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { PatientFileUploadRow } from './patient-file-upload-row'
import { useUploadsOfRecord } from './patient-file-uploads-provider'
import { PatientFilesDropArea } from './patient-files-drop-area'

/** Takes new files and shows those that are not saved yet. */
export function PatientFilesUploads() {
  // Throws without the provider, which is why the card leaves this component out when it is
  // read-only.
  const { items, upload, retry, clearFinished } = useUploadsOfRecord()
  // Of a done, a failed and a queued item the last two remain, and the failed one brings up the
  // clear button.
  const unfinished = items.filter(({ status }) => status !== 'done')
  return (
    <>
      <PatientFilesDropArea onFiles={upload} />
      {unfinished.length > 0 && (
        <section
          aria-label={t('patientFiles.uploads.label')}
          className="grid grid-cols-[minmax(0,1fr)] gap-2"
        >
          <ul className="grid max-h-96 grid-cols-[minmax(0,1fr)] gap-2 overflow-y-auto">
            {unfinished.map((item) => (
              <PatientFileUploadRow key={item.localId} item={item} onRetry={retry} />
            ))}
          </ul>
          {unfinished.some(({ status }) => status === 'error') && (
            <Button variant="tertiary" size="sm" className="justify-self-start" onClick={clearFinished}>
              {t('patientFiles.actions.clearFinished')}
            </Button>
          )}
        </section>
      )}
    </>
  )
}
