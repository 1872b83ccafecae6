/*
 * Computes the next state of the desktop update from the current one and an event, without side
 * effects. Shell events, status answers and the clinician's actions all arrive as a
 * `DesktopUpdateEvent`; `nextDesktopUpdate` picks the step of that type and merges the fields it
 * returns. The offer, the wish to install and the failure are separate fields, because a failed
 * attempt ends the wish but leaves the offer standing. Calling the shell and reporting failures is
 * left to the code that tells the events.
 */
import type { UpdateFailureReason, UpdaterStatus } from '@desktop/bridge-records'
import { UPDATE_FAILURE_KIND, UPDATE_FAILURE_REASON, type UpdateFailureKind } from '@desktop/update-failure'
import { MOVE_TO_APPLICATIONS_ERROR, type MoveOffer, type MoveToApplicationsError } from './records'

/** What the main window of the desktop application knows about its next version. */
export interface DesktopUpdate {
  /**
   * Also decides how an error is classed: null means the check failed, 'available' the download,
   * 'downloaded' the install.
   */
  offer: 'available' | 'downloaded' | null
  /**
   * Can be null while there is an offer, when the shell named no version. Such an offer is
   * dismissed through the flag below, as there is no version to remember.
   */
  availableVersion: string | null
  /** An offer whose version nobody knows was waved away. */
  isUnknownVersionDismissed: boolean
  isChecking: boolean
  /** The clinician wants the update: it waits for the download, or the shell was asked to install it. */
  install: 'waiting' | 'asked' | null
  failure: UpdateFailure | null
  /**
   * Goes up with each new failure and is not reset when a failure is cleared, so ids do not repeat
   * within the life of this state.
   */
  failureCount: number
  /** The clinician caused what happens next, a failure too. */
  isUserInitiated: boolean
  /** Where this copy of the application lies. */
  place: CopyPlace
  moveOffer: MoveOffer | null
}

export interface UpdateFailure {
  /**
   * Stays the same while the same failure repeats; the reporting uses it to recognise what it has
   * sent already.
   */
  id: string
  kind: UpdateFailureKind
  reason: UpdateFailureReason
}

type CopyPlace = Pick<UpdaterStatus, 'canMoveToApplications' | 'moveRecommended' | 'hasInstalledCopy'>

export type DesktopUpdateEvent =
  | { type: 'checkStarted' | 'updateMissing' }
  | { type: 'updateFound' | 'updateDownloaded'; version: string | null }
  | { type: 'updateFailed'; reason: UpdateFailureReason }
  | { type: 'statusRead'; status: UpdaterStatus }
  | { type: 'updateWanted' | 'updateUnsupported' | 'installAsked' | 'installDropped' }
  | { type: 'unknownVersionDismissed' | 'failureReported' }
  | { type: 'moveOffered' | 'moveStarted' | 'moveOfferClosed' }
  | { type: 'moveEnded'; outcome: MoveToApplicationsError | null }

export const INITIAL_DESKTOP_UPDATE: DesktopUpdate = {
  offer: null,
  availableVersion: null,
  isUnknownVersionDismissed: false,
  isChecking: false,
  install: null,
  failure: null,
  failureCount: 0,
  isUserInitiated: false,
  place: { canMoveToApplications: false, moveRecommended: false, hasInstalledCopy: false },
  moveOffer: null,
}

const { CHECK, DOWNLOAD, INSTALL, NOT_AVAILABLE, UNSUPPORTED } = UPDATE_FAILURE_KIND

/**
 * Ends an attempt: without it the page would go on showing that it installs or checks.
 */
const INSTALL_OVER = { install: null, isChecking: false } as const

type EventType = DesktopUpdateEvent['type']
type EventOf<Type> = DesktopUpdateEvent & { type: Type }

/**
 * The mapped type asks for a step for every event type, so a new event without one does not
 * compile.
 */
const steps: {
  [Type in EventType]: (update: DesktopUpdate, event: EventOf<Type>) => Partial<DesktopUpdate>
} = {
  checkStarted: () => ({ isChecking: true }),

  updateFound: (update, { version }) => ({
    offer: 'available',
    availableVersion: version,
    isChecking: false,
    failure: withoutFailure(update, [CHECK, NOT_AVAILABLE]),
  }),
  updateDownloaded: (update, { version }) => ({
    offer: 'downloaded',
    availableVersion: version,
    isChecking: false,
    failure: withoutFailure(update, [CHECK, NOT_AVAILABLE, DOWNLOAD]),
    // Told again after it was asked to install: the shell holds the update back.
    install: update.install === 'waiting' ? 'waiting' : null,
  }),
  // Takes the offer back. It is a failure only if the update was wanted and no other failure
  // remains: with `install` at 'waiting' and `failure` null it becomes NOT_AVAILABLE, while after
  // a silent check it stays null.
  updateMissing: (update) => {
    const failure = withoutFailure(update, [CHECK, DOWNLOAD])
    return {
      offer: null,
      availableVersion: null,
      isUnknownVersionDismissed: false,
      failure,
      ...(update.install && !failure && fail(update, NOT_AVAILABLE)),
      ...INSTALL_OVER,
    }
  },
  // `INSTALL_OVER` is spread beside `fail`, which returns nothing for a repeated failure; the
  // attempt has to end in that case too.
  updateFailed: (update, { reason }) => ({ ...fail(update, phaseOf(update), reason), ...INSTALL_OVER }),

  /** An answer that comes late never takes an update back. */
  statusRead: (update, { status }) => ({
    place: status,
    isChecking: status.state === 'checking-for-update',
    ...(status.state === 'update-available' && {
      offer: update.offer ?? 'available',
      availableVersion: status.version ?? update.availableVersion,
    }),
    ...(status.state === 'update-downloaded' && { offer: 'downloaded', availableVersion: status.version }),
  }),

  // Leaves an old failure in place, so that the same error after this attempt is recognised as a
  // repetition.
  updateWanted: () => ({ install: 'waiting', isUserInitiated: true }),
  updateUnsupported: (update) => ({ ...fail(update, UNSUPPORTED), ...INSTALL_OVER }),
  installAsked: () => ({ install: 'asked' }),
  installDropped: () => INSTALL_OVER,

  unknownVersionDismissed: () => ({ isUnknownVersionDismissed: true }),
  // Taken back after one report, so that a later failure in the background is not put down to the
  // clinician.
  failureReported: () => ({ isUserInitiated: false }),

  moveOffered: ({ place }) => ({
    moveOffer: {
      outcome: place.hasInstalledCopy ? MOVE_TO_APPLICATIONS_ERROR.ALREADY_INSTALLED : null,
      isMoving: false,
    },
  }),
  // Without an open offer `moveOffer` stays null; a move does not open one by itself.
  moveStarted: ({ moveOffer }) => ({ moveOffer: moveOffer && { ...moveOffer, isMoving: true } }),
  // A null outcome, as after a cancelled move, keeps the reason shown before: 'already_installed'
  // followed by null is still 'already_installed'.
  moveEnded: ({ moveOffer }, { outcome }) => ({
    moveOffer: moveOffer && { outcome: outcome ?? moveOffer.outcome, isMoving: false },
  }),
  moveOfferClosed: () => ({ moveOffer: null }),
}

export function nextDesktopUpdate<Type extends EventType>(
  update: DesktopUpdate,
  event: EventOf<Type>,
): DesktopUpdate {
  // Fields that the step leaves out keep their references, so an effect that depends on `failure`
  // does not run again for an unrelated event.
  return { ...update, ...steps[event.type](update, event) }
}

/** The step that an error of the shell interrupted. */
const phaseOf = ({ offer }: DesktopUpdate) =>
  offer === 'downloaded' ? INSTALL : offer === 'available' ? DOWNLOAD : CHECK

const withoutFailure = ({ failure }: DesktopUpdate, kinds: UpdateFailureKind[]) =>
  failure && kinds.includes(failure.kind) ? null : failure

/** The same failure again stays the one that was reported. */
function fail(
  { failure, failureCount }: DesktopUpdate,
  kind: UpdateFailureKind,
  reason: UpdateFailureReason = UPDATE_FAILURE_REASON.UNKNOWN,
): Partial<DesktopUpdate> {
  // An empty change keeps the object and its id. A different reason for the same kind counts as a
  // new failure.
  if (failure?.kind === kind && failure.reason === reason) return {}
  const count = failureCount + 1
  // With `failureCount` at 0, a missing update gets the id 'not_available:1', and the next new
  // failure ends in ':2'.
  return { failure: { id: `${kind}:${count}`, kind, reason }, failureCount: count }
}
