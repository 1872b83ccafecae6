import { addSeconds, parseISO } from 'date-fns'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { CAPTURE_MODE } from '@/config/analytics/values'
import { toErrorClass } from '@/config/backend/failure-class'
import { useGoOnFromHere } from '@/hooks/use-go-on-from-here'
import {
  RECORDING_KIND,
  useCreateVisit,
  useDeleteVisit,
  VISIT_TYPE,
  type ParticipantMode,
  type UploadAudioForm,
} from '@/services/visits'
import { trackRecordingUploadStarted } from './upload-reports'
import { useStartAudioFileUpload } from './use-start-audio-file-upload'

type UploadedVisit = UploadAudioForm & {
  participantMode: ParticipantMode
  file: File
  durationSeconds: number
  extension: string
}

/** A recording made elsewhere becomes a visit, whose page shows how its upload goes. */
export function useCreateVisitAndUpload() {
  const fromHere = useGoOnFromHere()
  const { mutateAsync: createVisit } = useCreateVisit()
  const { mutateAsync: deleteVisit } = useDeleteVisit({ reason: 'upload_rollback' })
  const { mutateAsync: startUpload } = useStartAudioFileUpload()

  return async ({ date, time, patientId, participantMode, recordingKind, ...recording }: UploadedVisit) => {
    const goOn = fromHere()
    const start = parseISO(`${date}T${time}`)
    const visit = await createVisit({
      name: null,
      patientId,
      participantMode,
      visitType: recordingKind === RECORDING_KIND.Dictation ? VISIT_TYPE.Dictation : VISIT_TYPE.InPerson,
      startDate: start.toISOString(),
      endDate: addSeconds(start, recording.durationSeconds).toISOString(),
      captureMode: CAPTURE_MODE.UPLOAD,
    })
    try {
      await startUpload({ visitId: visit.id, ...recording })
    } catch (error) {
      track(ANALYTICS_EVENT.RECORDING_UPLOAD_FAILED, { stage: 'start', reason: toErrorClass(error) })
      // An empty visit would be left behind; if it cannot be deleted, the first fault matters more.
      await deleteVisit(visit.id).catch(() => {})
      throw error
    }
    trackRecordingUploadStarted({ ...recording, isReplace: false, recordingKind })
    // Nothing waits for the page: something half typed may hold it back with a question.
    void goOn({ to: '/visits/$visitId', params: { visitId: String(visit.id) } })
  }
}
