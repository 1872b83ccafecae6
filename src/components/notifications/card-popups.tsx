import { t } from '@/i18n'
import { EXTENSION_CALL_PHASE } from '@/services/notifications'
import { ActionPopup } from './action-popup'
import type { Card } from './card-content'

interface PopupProps<Kind extends Card['kind']> {
  card: Extract<Card, { kind: Kind }>
  onAct: () => unknown
  onDismiss: () => void
}

export const PreSessionReminderPopup = (props: PopupProps<'pre-session'>) => <ActionPopup {...props} />

export const StartFailedPopup = (props: PopupProps<'start-failed'>) => <ActionPopup {...props} />

export const TranscriptReadyPopup = (props: PopupProps<'generic'>) => <ActionPopup {...props} />

/** A session that was asked for in the browser extension. */
export const ExtensionInstantSessionPopup = (props: PopupProps<'browser-extension-instant-session'>) => (
  <ActionPopup {...props} />
)

interface ExtensionCallPopupProps extends PopupProps<'browser-extension-call'> {
  onKeepRecording: () => void
}

/** A call that the browser extension has noticed. */
export const ExtensionCallPopup = ({ onKeepRecording, ...props }: ExtensionCallPopupProps) => (
  <ActionPopup
    {...props}
    secondAction={
      props.card.phase === EXTENSION_CALL_PHASE.ENDED
        ? { label: t('browserExtension.call.keepRecording'), onChoose: onKeepRecording }
        : undefined
    }
  />
)
