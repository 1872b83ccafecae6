import { useStoppedFileUploads } from '@/services/audio-upload'
import { useStoppedUploadNotice } from '@/services/live-session'

/** Says on every page that a recording does not arrive. */
export const StoppedUploadWatcher = () =>
  useStoppedFileUploads().map((visitId) => <StoppedUpload key={visitId} visitId={visitId} />)

function StoppedUpload({ visitId }: { visitId: number }) {
  useStoppedUploadNotice(visitId)
  return null
}
