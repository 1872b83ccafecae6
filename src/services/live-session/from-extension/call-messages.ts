import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { EXTENSION_FEATURE } from '@/config/analytics/values'
import {
  EXTENSION_SESSION_REQUEST,
  requestExtensionSession,
  type ExtensionPush,
} from '@/services/browser-extension'
import {
  dismissInAppNotification,
  EXTENSION_CALL_PHASE,
  extensionCallNotificationKey,
  pushInAppNotification,
  type ExtensionCallPhase,
} from '@/services/notifications'
import { VISIT_TYPE } from '@/services/visits/records'
import { canEndLiveVisit } from '../end/end-live-visit'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'

type CallMessage = Extract<ExtensionPush, { type: 'start-session-requested' | 'call-started' | 'call-ended' }>

const dismissCallCard = (phase: ExtensionCallPhase) =>
  dismissInAppNotification(extensionCallNotificationKey(phase))

/** Cards for a call that begins or ends. Browsers record and play sound only after somebody has clicked in the page. */
export function handleExtensionCallMessage(message: CallMessage) {
  switch (message.type) {
    case 'call-started':
      dismissCallCard(EXTENSION_CALL_PHASE.ENDED)
      break
    case 'call-ended':
      dismissCallCard(EXTENSION_CALL_PHASE.STARTED)
      if (canEndLiveVisit() && getLiveVisitState().visitConfig.visitType !== VISIT_TYPE.Dictation) {
        pushCallCard(EXTENSION_CALL_PHASE.ENDED, message)
      }
      break
    case 'start-session-requested':
      if (!hasLiveVisit()) offerSession(message)
  }
}

const pushCallCard = (phase: ExtensionCallPhase, { platform }: CallMessage) =>
  pushInAppNotification({ kind: 'browser-extension-call', phase, platform })

function offerSession(message: Extract<CallMessage, { type: 'start-session-requested' }>) {
  track(ANALYTICS_EVENT.EXTENSION_FEATURE_USED, { feature: EXTENSION_FEATURE.CALL_DETECTION })
  dismissCallCard(EXTENSION_CALL_PHASE.ENDED)
  if (message.autoStart && navigator.userActivation.hasBeenActive) {
    dismissCallCard(EXTENSION_CALL_PHASE.STARTED)
    requestExtensionSession(EXTENSION_SESSION_REQUEST.START)
  } else pushCallCard(EXTENSION_CALL_PHASE.STARTED, message)
}
