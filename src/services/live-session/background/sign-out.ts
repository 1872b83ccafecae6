import { audioUploadQueue } from '@/services/audio-upload'
import { beforeSignOut, forThisUser, onSignedOut, onSuccession } from '@/services/auth'
import { transcriptionEngine } from '@/services/transcription'
import { isAnyVisitCompletionPending, whenVisitsAreCompleted } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasUnsavedNotes, hasUnsavedTranscript } from '../live-visit/records'
import { useWatchedVisitsStore } from '../live-visit/watched-visits'
import { askOtherTabsToSave } from '../saving/ask-other-tabs-to-save'
import { forgetEarlierAudio } from '../saving/earlier-audio'
import { forgetKeptWords } from '../saving/kept-words'
import { stopAndSaveLiveVisit } from '../saving/stop-and-save'
import { keepUnsavedRecording } from '../saving/unsaved-recording'

function hasUnsavedRecording() {
  const live = getLiveVisitState()
  const isUnsaved = live.visitId !== null && (hasUnsavedTranscript(live) || hasUnsavedNotes(live))
  return isUnsaved || audioUploadQueue.hasAudioToSend()
}

beforeSignOut(stopAndSaveLiveVisit, hasUnsavedRecording)
beforeSignOut(whenVisitsAreCompleted, isAnyVisitCompletionPending)
beforeSignOut(askOtherTabsToSave)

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
  const bringBack = audioUploadQueue.setAside()
  if (bringBack) void forThisUser()().then(bringBack)
}
