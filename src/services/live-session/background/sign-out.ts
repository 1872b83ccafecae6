import { audioUploadQueue } from '@/services/audio-upload'
import { beforeSignOut, onSignedOut } from '@/services/auth'
import { transcriptionEngine } from '@/services/transcription'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { useWatchedVisitsStore } from '../live-visit/watched-visits'
import { forgetEarlierAudio } from '../saving/earlier-audio'
import { stopAndSaveLiveVisit } from '../saving/stop-and-save'

beforeSignOut(stopAndSaveLiveVisit)

onSignedOut(() => {
  void transcriptionEngine.stop({ dropBacklog: true })
  audioUploadQueue.discardAll()
  forgetEarlierAudio()
  getLiveVisitState().resetVisit()
  useWatchedVisitsStore.setState({ visitIds: [] })
})
