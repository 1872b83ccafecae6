import { Button } from '@/components/kit/actions/button'
import { CenteredDialogHeader } from '@/components/kit/overlays/centered-dialog-header'
import { Dialog } from '@/components/kit/overlays/dialog'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import {
  ACTIVE_SESSION_CONFIRM_COPY,
  useIsEndLate,
  useRecordedElsewhere,
  type ActiveSessionConfirm,
} from '@/services/live-session'

const OPEN_SESSION_TEXTS = {
  title: 'newVisit.activeSessionConfirm.title',
  description: 'newVisit.activeSessionConfirm.description',
  cancel: 'newVisit.activeSessionConfirm.cancel',
} as const

const LATE_WORDS_TEXTS = {
  title: 'visits.lateWords.startTitle',
  description: 'visits.lateWords.startDescription',
  confirm: 'visits.lateWords.startNow',
  cancel: 'visits.lateWords.notNow',
} as const

/** They have come, but nobody was there when it was time to start. */
const SAVED_TEXTS = {
  ...LATE_WORDS_TEXTS,
  title: 'visits.lateWords.ended',
  description: 'visits.lateWords.startSaved',
} as const

/** To stop there may take half a minute. */
const OTHER_DEVICE_TEXTS = {
  device: 'visits.recordingElsewhere.deviceTitle',
  stoppingDevice: 'visits.recordingElsewhere.stoppingDevice',
} as const

/** Asks before the session that is open gives way to another one. Only its buttons close it. */
export function ActiveSessionConfirmDialog({
  intent,
  isEnding,
  open,
  isConfirming,
  onConfirm,
  onCancel,
}: ActiveSessionConfirm) {
  const recordedBy = useRecordedElsewhere()?.by
  const isSaved = !useIsEndLate() && !isConfirming
  const texts = {
    confirm: ACTIVE_SESSION_CONFIRM_COPY[intent].confirm,
    ...(isEnding ? (isSaved ? SAVED_TEXTS : LATE_WORDS_TEXTS) : OPEN_SESSION_TEXTS),
  }
  return (
    <Dialog.Root open={open}>
      <Dialog.Content isDismissible={false} initialFocus="content">
        <CenteredDialogHeader
          icon={<IconBadge icon={Icons.TriangleAlert} tone="danger" size="lg" />}
          title={t(texts.title)}
          description={t(texts.description)}
        />
        {recordedBy && recordedBy !== 'window' && (
          <p className="text-center text-sm font-semibold">{t(OTHER_DEVICE_TEXTS[recordedBy])}</p>
        )}
        <div className="grid gap-2 pt-2">
          <Button
            variant={isEnding ? 'primary' : 'danger'}
            isLoading={isConfirming}
            onClick={() => void onConfirm()}
          >
            {t(texts.confirm)}
          </Button>
          <Button variant="tertiary" disabled={isConfirming} onClick={onCancel}>
            {t(texts.cancel)}
          </Button>
        </div>
      </Dialog.Content>
    </Dialog.Root>
  )
}
