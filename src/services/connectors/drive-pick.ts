import type { PickedDriveFiles } from '@desktop/bridge-records'
import { getWebAppOrigin } from '@/config/environment/web-app-origin'
import { onSignedOut } from '@/services/auth'

// The desktop application shows the Google Drive picker in the system browser; the shell reports what
// was picked there. Only the newest pick is waited for.

const DRIVE_PICK_TIMEOUT_MS = 10 * 60_000

type WaitingPick = { requestId: string; finish: (files: PickedDriveFiles['files']) => void }

let waiting: WaitingPick | null = null

// The picker stays open in the browser, and somebody else may be signed in here by the time it answers.
onSignedOut(() => waiting?.finish(null))

export function buildDrivePickUrl(code: string, requestId: string) {
  const query = new URLSearchParams({ code, request: requestId })
  return `${getWebAppOrigin()}/integrations/connectors/google_drive/pick?${query}`
}

/** Gives the picked files, or null when the pick was abandoned, replaced by a newer one or never ended. */
export function waitForDrivePick(requestId: string): Promise<PickedDriveFiles['files']> {
  waiting?.finish(null)
  return new Promise((resolve) => {
    const timer = setTimeout(() => finish(null), DRIVE_PICK_TIMEOUT_MS)
    const finish = (files: PickedDriveFiles['files']) => {
      clearTimeout(timer)
      waiting = null
      resolve(files)
    }
    waiting = { requestId, finish }
  })
}

export function reportDrivePick(pick: PickedDriveFiles) {
  if (waiting?.requestId === pick.requestId) waiting.finish(pick.files)
}
