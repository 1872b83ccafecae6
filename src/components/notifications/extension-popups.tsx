import { Icons } from '@/components/kit/foundations/icons'
import { t, type TextKey } from '@/i18n'
import type { InstantSessionType } from '@/services/browser-extension'
import type { ExtensionCallPhase } from '@/services/notifications'
import { ActionPopup } from './action-popup'

type CallPopupCopy = Record<'title' | 'subtitle' | 'action', TextKey>

const CALL_POPUP_COPY: Record<ExtensionCallPhase, CallPopupCopy> = {
  started: {
    title: 'browserExtension.call.detectedTitle',
    subtitle: 'browserExtension.call.detectedSubtitle',
    action: 'browserExtension.call.startSession',
  },
  'needs-click': {
    title: 'browserExtension.call.needsClickTitle',
    subtitle: 'browserExtension.call.needsClickSubtitle',
    action: 'browserExtension.call.startRecording',
  },
  ended: {
    title: 'browserExtension.call.endedTitle',
    subtitle: 'browserExtension.call.endedSubtitle',
    action: 'browserExtension.call.endSession',
  },
}

interface ExtensionCallPopupProps {
  phase: ExtensionCallPhase
  onChoose: () => unknown
  onKeepRecording: () => void
  onDismiss: () => void
}

/** A call that the browser extension has noticed. */
export function ExtensionCallPopup({ phase, onChoose, onKeepRecording, onDismiss }: ExtensionCallPopupProps) {
  const copy = CALL_POPUP_COPY[phase]
  return (
    <ActionPopup
      title={t(copy.title)}
      subtitle={t(copy.subtitle)}
      action={{
        icon: phase === 'ended' ? <Icons.StopCircle /> : <Icons.Mic />,
        label: t(copy.action),
        onChoose,
      }}
      secondAction={
        phase === 'ended'
          ? { label: t('browserExtension.call.keepRecording'), onChoose: onKeepRecording }
          : undefined
      }
      onDismiss={onDismiss}
    />
  )
}

const VISIT_TYPE_LABEL_KEY: Record<InstantSessionType, TextKey> = {
  in_person: 'newVisit.visitTypes.inPerson.label',
  telehealth: 'newVisit.visitTypes.telehealth.label',
  dictation: 'newVisit.visitTypes.dictation.label',
}

interface ExtensionInstantSessionPopupProps {
  visitType: InstantSessionType
  onStart: () => void
  onDismiss: () => void
}

/** A session that was asked for in the browser extension. */
export const ExtensionInstantSessionPopup = ({
  visitType,
  onStart,
  onDismiss,
}: ExtensionInstantSessionPopupProps) => (
  <ActionPopup
    title={t('browserExtension.instantSession.title')}
    subtitle={t('browserExtension.instantSession.subtitle', {
      visitType: t(VISIT_TYPE_LABEL_KEY[visitType]),
    })}
    action={{ icon: <Icons.Mic />, label: t('browserExtension.call.startRecording'), onChoose: onStart }}
    onDismiss={onDismiss}
  />
)
