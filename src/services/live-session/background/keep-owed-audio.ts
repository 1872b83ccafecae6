import { owedAudioOnDisk } from '@/services/audio-upload'
import { transcriptionEngine } from '@/services/transcription'
import { forgetHeardWords, isLiveVisitStatus } from '@/services/visits'
import { pause } from '@/utils/waiting'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { isListening } from '../live-visit/records'
import { transcribeOwedAudio } from '../start/transcribe-owed-audio'

const KEEP_EVERY_MS = 2_000
/** A turn lasts up to ten seconds. Words that come in time need no disk. */
const LATE_MS = 15_000
const LOOK_EVERY_MS = 500
const MOST_LOOKS = 10
/** A session that is opened with the page comes first. */
const TIDY_AFTER_MS = 15_000

export function keepOwedAudio(signal: AbortSignal) {
  const keep = (lateMs: number) => {
    const { visitId } = getLiveVisitState()
    const owed = visitId === null ? [] : transcriptionEngine.owedAudio()
    const isLate = Date.now() - (owed[0]?.saidAt ?? Infinity) >= lateMs
    if (isLate || owedAudioOnDisk.isKept()) owedAudioOnDisk.keep(visitId ?? 0, owed)
  }
  const isHeard = () => isListening({ transcriptionStatus: transcriptionEngine.getStatus() })
  const keepWhatIsLate = () => keep(isHeard() ? LATE_MS : 0)
  const timer = setInterval(keepWhatIsLate, KEEP_EVERY_MS)
  // In a pause the application may be updated or closed at once, and only the disk outlives that.
  signal.addEventListener('abort', transcriptionEngine.on('statusChange', keepWhatIsLate))
  // So may a tab, once the browser has asked.
  const keepAll = () => {
    keep(0)
    void owedAudioOnDisk.save()
  }
  window.addEventListener('beforeunload', keepAll, { signal })
  const tidying = setTimeout(() => void owedAudioOnDisk.tidy(), TIDY_AFTER_MS)
  signal.addEventListener('abort', () => {
    clearInterval(timer)
    clearTimeout(tidying)
  })
}

const looking = new Map<number, Promise<void>>()

/** A page that was closed, reloaded or has crashed had no words for it. Whoever ends the session meanwhile waits for it. */
export function findOwedAudio(visitId: number) {
  const look = looking.get(visitId) ?? lookUntilFound(visitId).finally(() => looking.delete(visitId))
  looking.set(visitId, look)
  return look
}

/** The page before may not have let go of it yet. */
async function lookUntilFound(visitId: number) {
  for (let looks = 0; looks < MOST_LOOKS; looks += 1) {
    await transcribeLeft(visitId)
    if (!(await owedAudioOnDisk.isHeldElsewhere(visitId))) return
    await pause(LOOK_EVERY_MS)
  }
}

async function transcribeLeft(visitId: number) {
  const owed = await owedAudioOnDisk.findLeft(visitId)
  const live = getLiveVisitState()
  if (owed.length === 0 || live.visitId !== visitId || !isLiveVisitStatus(live.visitStatus)) return
  transcribeOwedAudio(visitId, owed)
  owedAudioOnDisk.keep(visitId, transcriptionEngine.owedAudio())
  owedAudioOnDisk.forgetLeft(visitId)
  forgetHeardWords(visitId)
}
