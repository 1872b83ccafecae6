/*
 * Renders the text and buttons for an application that has to be moved before it can update. The
 * outcome of the last attempt, null before the first, selects the copy and the main button: move,
 * quit or contact support. An active recording adds a notice and disables moving and quitting. It
 * needs a dialog around it, whose owner decides through isDismissible whether there is a way to
 * put it off.
 */
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { MessageNotice } from '@/components/kit/status/message-notice'
import { t } from '@/i18n'
import {
  MOVE_TO_APPLICATIONS_ERROR,
  useDesktopAppUpdate,
  type MoveOffer,
  type MoveToApplicationsError,
} from '@/services/app-update'
import { useHasLiveVisit, useIsRecordingActive } from '@/services/live-session'
import { openSupportUrl } from '@/services/support-chat'

const { SESSION_IN_PROGRESS, ALREADY_INSTALLED, FAILED } = MOVE_TO_APPLICATIONS_ERROR

const MOVE_OFFER_COPY = { title: 'update.move.title', body: 'update.move.body' } as const

/**
 * satisfies makes a new kind of error without copy a type error, while as const keeps the keys
 * literal for t. A session in progress keeps the words of the first offer, as only the notice
 * differs.
 */
const MOVE_DIALOG_COPY = {
  [SESSION_IN_PROGRESS]: MOVE_OFFER_COPY,
  [ALREADY_INSTALLED]: { title: 'update.alreadyInstalled.title', body: 'update.alreadyInstalled.body' },
  [FAILED]: { title: 'update.moveFailed.title', body: 'update.moveFailed.body' },
} as const satisfies Record<MoveToApplicationsError, unknown>

type MoveToApplicationsOfferProps = { offer: MoveOffer; isDismissible: boolean }

/** Inside a dialog: the application lies where it cannot update, and what can be done about it. */
export function MoveToApplicationsOffer({ offer, isDismissible }: MoveToApplicationsOfferProps) {
  const isRecording = useIsRecordingActive()
  // The recording is still active although the visit has ended. The hook has to stay on the left
  // of &&: on the right it would be skipped while nothing is recorded, and the order of hooks
  // would change between renders.
  const isUploading = !useHasLiveVisit() && isRecording
  const { outcome } = offer
  const canMove = outcome === null || outcome === SESSION_IN_PROGRESS
  // A session reported by the last attempt keeps the notice even when isRecording is false, and
  // the button then works for another try. After a failure there is no notice, since contacting
  // support needn't wait for a recording.
  const hasToFinish = outcome !== FAILED && (isRecording || outcome === SESSION_IN_PROGRESS)
  const copy = outcome === null ? MOVE_OFFER_COPY : MOVE_DIALOG_COPY[outcome]
  return (
    <>
      <Dialog.Header>
        <Dialog.Title>{t(copy.title)}</Dialog.Title>
        <Dialog.Description>{t(copy.body)}</Dialog.Description>
      </Dialog.Header>
      {canMove && <p className="text-xs text-base-foreground-muted">{t('update.move.finePrint')}</p>}
      {hasToFinish && (
        <MessageNotice tone="bounded">
          {t(isUploading ? 'update.blockedDuringUpload' : 'update.move.finishSession')}
        </MessageNotice>
      )}
      <Dialog.Footer>
        <OfferButtons offer={offer} isDismissible={isDismissible} isRecording={isRecording} />
      </Dialog.Footer>
    </>
  )
}

/**
 * No outcome and a session in progress both end in the last branch, so moving can be tried again.
 * Only that button shows isMoving.
 */
function OfferButtons({
  offer: { outcome, isMoving },
  isDismissible,
  isRecording,
}: MoveToApplicationsOfferProps & { isRecording: boolean }) {
  const { actions } = useDesktopAppUpdate()
  return (
    <>
      {isDismissible && (
        <Button variant="secondary" onClick={actions.onDismissMoveToApplications}>
          {t('update.move.notNow')}
        </Button>
      )}
      {outcome === FAILED ? (
        <Button PrefixIcon={<Icons.LifeBuoy />} onClick={openSupportUrl}>
          {t('update.contactSupport')}
        </Button>
      ) : outcome === ALREADY_INSTALLED ? (
        <Button
          PrefixIcon={<Icons.LogOut />}
          disabled={isRecording}
          onClick={actions.onQuitCopyOutsideApplications}
        >
          {t('update.alreadyInstalled.action')}
        </Button>
      ) : (
        <Button
          PrefixIcon={<Icons.Folder />}
          disabled={isRecording}
          isLoading={isMoving}
          onClick={actions.onMoveToApplications}
        >
          {t('update.move.action')}
        </Button>
      )}
    </>
  )
}
