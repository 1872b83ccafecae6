import { ask } from './ask-backend'
import type { AudioOnDisk } from './kept/audio-on-disk'
import { createPump } from './pump'
import type { EarlierAudio, Recording } from './recording'
import type { RecordingList } from './recording-list'
import { uploadRecording, type UploadTools } from './upload-recording'
import { UPLOAD_PUMP_INTERVAL_MS } from './upload-timers'

/** All network work: one recording after another, in the order in which they began. */
export function createUploadPasses(recordings: RecordingList, tools: UploadTools, disk?: AudioOnDisk) {
  const { api, now, newPart } = tools
  let retryAt = 0

  const { pump, drop } = createPump(async (isCurrent) => {
    await disk?.takeLeft()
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
    if (recording.earlier) await takeEarlier(recording, recording.earlier)
    if (recording.isLeft && !recording.ended) await endWithVisit(recording)
    const unfinished = recordings.ofVisit(visitId).find(({ part }) => part.status !== 'finished')
    if (unfinished === recording) await uploadRecording(recording, tools)
    const ofVisit = recordings.ofVisit(visitId)
    if (!ofVisit.includes(recording) || !ofVisit.every(isSent)) return
    const isSentElsewhere = await disk?.isSentElsewhere(visitId)
    if (!isSentElsewhere) await ask(api, api.completeAudio(visitId))
    recordings.forget(ofVisit)
    // That page may have crashed just now.
    if (isSentElsewhere) void pump()
  }

  async function takeEarlier(recording: Recording, earlier: EarlierAudio) {
    const audio = await earlier.audio
    if (recording.earlier !== earlier || recording.part.status === 'gone') return
    recording.earlier = undefined
    void disk?.save()
    if (audio instanceof Uint8Array) recording.audio.prepend(audio, earlier.stretches, recording.pieceBytes)
    if (audio === 'elsewhere') {
      disk?.letGo(recording.id)
      const part = recording.audio.bytes > 0 ? newPart() : ({ status: 'finished' } as const)
      Object.assign(recording, { id: crypto.randomUUID(), onDisk: 0, part })
    }
  }

  async function endWithVisit(recording: Recording) {
    const asked = await ask(api, api.isVisitOver(recording.visitId)).catch(() => null)
    const isOver = asked?.outcome === 'done' ? asked.answer : asked?.outcome === 'rejected'
    if (isOver && recording.isLeft) recordings.end(recording)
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
