import { audioUploadQueue } from '@/services/audio-upload'
import { beforeSignOut, onSignedOut, onSuccession } from '@/services/auth'
import { transcriptionEngine } from '@/services/transcription'
import { keepWordsForUser } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { useWatchedVisitsStore } from '../live-visit/watched-visits'
import { forgetEarlierAudio } from '../saving/left-page/earlier-audio'
import { forgetKeptWords } from '../saving/left-page/kept-words'
import { keepUnsavedRecording } from '../saving/left-page/unsaved-recording'

// Also what a crashed tab has left on disk: it must not stay there.
beforeSignOut(audioUploadQueue.pump)

onSignedOut(() => {
  keepUnsavedRecording()
  keepUnsentAudio()
  void transcriptionEngine.stop({ dropBacklog: true })
  forgetEarlierAudio()
  forgetKeptWords()
  getLiveVisitState().resetVisit()
  useWatchedVisitsStore.setState({ visitIds: [] })
})

onSuccession(() => {
  audioUploadQueue.setAside()
  forgetEarlierAudio()
  forgetKeptWords()
})

function keepUnsentAudio() {
  const visitIds = audioUploadQueue.hasAudioToSend()
    ? audioUploadQueue.recordings().map(({ visitId }) => visitId)
    : []
  const bringBack = audioUploadQueue.setAside()
  if (bringBack) void keepWordsForUser(visitIds, bringBack)
}
