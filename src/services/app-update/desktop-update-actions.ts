import { desktopBridge } from '@/config/environment/desktop-bridge'
import { dismissUpdateVersion } from '@/services/app-version'
import { trackMoveToApplicationsFailed } from '@/services/desktop-app'
import { isRecordingActiveNow } from '@/services/live-session'
import type { MoveToApplicationsFailure } from '@desktop/bridge-records'
import { getDesktopUpdate, tellDesktopUpdate } from './desktop-update-store'
import { MOVE_TO_APPLICATIONS_ERROR, type MoveToApplicationsError } from './records'

/** What the clinician can do about the desktop application's version. Nothing of it interrupts a recording. */

const MOVE_OUTCOME_TO_ERROR: Record<MoveToApplicationsFailure, MoveToApplicationsError | null> = {
  cancelled: null,
  failed: MOVE_TO_APPLICATIONS_ERROR.FAILED,
  recording_at_risk: MOVE_TO_APPLICATIONS_ERROR.SESSION_IN_PROGRESS,
  already_installed: MOVE_TO_APPLICATIONS_ERROR.ALREADY_INSTALLED,
  quitting: null,
}

export async function checkForDesktopUpdates() {
  tellDesktopUpdate({ type: 'checkStarted' })
  await desktopBridge()
    ?.checkForUpdates()
    .catch(() => {})
  // An update that is downloaded already is not looked for again, and no event would say so.
  await readUpdaterStatus()
}

export async function readUpdaterStatus() {
  const status = await desktopBridge()
    ?.getUpdaterStatus()
    .catch(() => null)
  if (status) tellDesktopUpdate({ type: 'statusRead', status })
}

/** Installs what is downloaded, or as soon as it is. */
export async function updateDesktopNow() {
  if (isRecordingActiveNow()) return
  const { offer, place } = getDesktopUpdate()
  if (place.moveRecommended) {
    tellDesktopUpdate({ type: 'moveOffered' })
    return
  }
  tellDesktopUpdate({ type: 'updateWanted' })
  if (offer === 'downloaded') {
    installDesktopUpdate()
    return
  }
  try {
    const isStarted = await desktopBridge()?.checkForUpdates({ userInitiated: true })
    if (!isStarted) tellDesktopUpdate({ type: 'updateUnsupported' })
  } catch {
    tellDesktopUpdate({ type: 'installDropped' })
  }
}

/** A session may have started while the update was downloaded: then the clinician asks again after it. */
export function installDesktopUpdate() {
  if (isRecordingActiveNow()) {
    tellDesktopUpdate({ type: 'installDropped' })
    return
  }
  tellDesktopUpdate({ type: 'installAsked' })
  desktopBridge()?.quitAndInstall()
}

export function dismissDesktopUpdate() {
  const { availableVersion } = getDesktopUpdate()
  if (availableVersion === null) tellDesktopUpdate({ type: 'unknownVersionDismissed' })
  else dismissUpdateVersion(availableVersion)
}

const holdForSession = () =>
  tellDesktopUpdate({ type: 'moveEnded', outcome: MOVE_TO_APPLICATIONS_ERROR.SESSION_IN_PROGRESS })

export async function moveToApplications(isUpdateRequired: boolean) {
  if (getDesktopUpdate().moveOffer?.isMoving) return
  if (isRecordingActiveNow()) {
    holdForSession()
    return
  }
  tellDesktopUpdate({ type: 'moveStarted' })
  try {
    const failure = await desktopBridge()?.moveToApplications()
    // Moved: the application closes now and opens again from there.
    if (!failure) return
    tellDesktopUpdate({ type: 'moveEnded', outcome: MOVE_OUTCOME_TO_ERROR[failure] })
    if (failure === 'failed') trackMoveToApplicationsFailed({ isUpdateRequired })
  } catch {
    tellDesktopUpdate({ type: 'moveEnded', outcome: null })
  }
}

export async function quitCopyOutsideApplications() {
  const isQuitting =
    !isRecordingActiveNow() &&
    (await desktopBridge()
      ?.quitCopyOutsideApplications()
      .catch(() => false))
  if (!isQuitting) holdForSession()
}
