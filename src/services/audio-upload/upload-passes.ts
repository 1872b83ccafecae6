import { ask } from './ask-backend'
import { createPump } from './pump'
import type { Recording } from './recording'
import type { RecordingList } from './recording-list'
import { uploadRecording, type UploadTools } from './upload-recording'
import { UPLOAD_PUMP_INTERVAL_MS } from './upload-timers'

/** All network work: one recording after another, in the order in which they began. */
export function createUploadPasses(recordings: RecordingList, tools: UploadTools) {
  const { api, now } = tools
  let retryAt = 0

  const { pump, drop } = createPump(async (isCurrent) => {
    for (const recording of recordings.all()) {
      if (!isCurrent()) return
      await upload(recording).catch(() => {
        if (recording.part.status !== 'gone') retryAt = now() + UPLOAD_PUMP_INTERVAL_MS
      })
      if (recording.part.status === 'gone') recordings.forget([recording])
    }
  })

  // The parts of a visit are heard in the order in which they were opened, so its later recordings wait. Once its
  // audio counts as complete the backend takes no more of it, so that comes after the last of them.
  async function upload(recording: Recording) {
    const { visitId } = recording
    const unfinished = recordings.ofVisit(visitId).find(({ part }) => part.status !== 'finished')
    if (unfinished === recording) await uploadRecording(recording, tools)
    const ofVisit = recordings.ofVisit(visitId)
    if (!ofVisit.includes(recording) || !ofVisit.every(isSent)) return
    await ask(api, api.completeAudio(visitId))
    recordings.forget(ofVisit)
  }

  return {
    /** Sends what can be sent, now. */
    pump,
    /** New audio gives no reason to try again soon after a failure. */
    flush: () => {
      if (now() >= retryAt) void pump()
    },
    reset: () => {
      drop()
      retryAt = 0
    },
  }
}

const isSent = ({ ended, part }: Recording) => ended && part.status === 'finished'
