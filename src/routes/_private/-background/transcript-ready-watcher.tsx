import {
  useOpenRequestedVisit,
  useTranscriptReadyNotice,
  useWatchedVisitsStore,
} from '@/services/live-session'

/** Follows each visit whose transcript the backend still makes, whatever page is open. */
export function TranscriptReadyWatcher() {
  useOpenRequestedVisit()
  return useWatchedVisitsStore((watched) => watched.visitIds).map((visitId) => (
    <WatchedVisit key={visitId} visitId={visitId} />
  ))
}

function WatchedVisit({ visitId }: { visitId: number }) {
  useTranscriptReadyNotice(visitId)
  return null
}
