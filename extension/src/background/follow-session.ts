import { isSessionLive, isSessionRecording } from './app/reported-sessions'
import { recordingBegan } from './call/active-call'
import { followClinician, sessionIsOver } from './call/follow-clinician'
import { autoOpenForActiveAlert } from './toolbar/alert-surface'
import { redrawPopups } from './toolbar/popup-launcher'
import { clearTrouble, forgetBegunSession, forgetOpenedTrouble } from './toolbar/alerts'
import { syncPresentation } from './toolbar/presentation'

/** The session was paused or cut off. */
let isHalted = false
let liveSince: number | null = null

/** A session began, ended, was paused or cut off, or goes on. */
export async function followSessionChange(): Promise<void> {
  const recordsAgain = isHalted && isSessionRecording()
  isHalted = isSessionLive() && !isSessionRecording()
  if (recordsAgain || !isSessionLive()) clearTrouble()
  if (isSessionLive()) liveSince ??= Date.now()
  else {
    forgetOpenedTrouble()
    if (liveSince !== null) forgetBegunSession(liveSince)
    liveSince = null
  }
  if (isSessionRecording()) await recordingBegan()
  await syncPresentation()
  redrawPopups()
  await autoOpenForActiveAlert()
  await (isSessionLive() ? followClinician() : sessionIsOver())
}
