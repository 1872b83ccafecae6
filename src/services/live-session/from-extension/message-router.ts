import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { EXTENSION_FEATURE } from '@/config/analytics/values'
import { t } from '@/i18n'
import {
  BACKGROUND_START_FAILURE,
  EXTENSION_SESSION_REQUEST,
  handleExtensionInstalled,
  markCallTabReady,
  patchExtensionState,
  postBackgroundStartResult,
  requestExtensionSession,
  requestMovedCall,
  setAwaitingCallState,
  setBackgroundEndRequest,
  setBackgroundStartRequest,
  setInstantSessionRequest,
  setReminderActionId,
  type ExtensionPush,
} from '@/services/browser-extension'
import { pushInAppNotification } from '@/services/notifications'
import { playCallOn } from '@/services/patient-audio'
import { openSupportChatWithMessage } from '@/services/support-chat'
import { useCanRecordSessions } from '@/services/teams'
import { callEnded, callStarted, offerSession } from '../calls/call-messages'
import { useEndSessionIfClosed } from '../end/end-closed-session'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { useExtensionLink } from './extension-link'
import { useExtensionStartLinks, type ExtensionStartLink } from './start-links'

type Push = Exclude<ExtensionPush, { type: 'alert-applied' }>
type PushOf<Type> = Extract<Push, { type: Type }>
type PushActions = { [Type in Push['type']]: (push: PushOf<Type>) => void }

function act<Type extends Push['type']>(actions: PushActions, push: PushOf<Type> & { type: Type }) {
  actions[push.type](push)
}

/** Keeps an installed extension informed of the session, and takes what it asks for to where it is done. */
export function useExtensionMessageRouter() {
  const canRecord = useCanRecordSessions()
  const showSession = useShowSession()
  const endSessionIfClosed = useEndSessionIfClosed()

  const starts = {
    'start-session-in-background': ({ requestId }) => {
      track(ANALYTICS_EVENT.EXTENSION_FEATURE_USED, { feature: EXTENSION_FEATURE.CALL_DETECTION })
      setBackgroundStartRequest(requestId)
    },
    'start-instant-session': setInstantSessionRequest,
    'start-instant-session-in-app': ({ visitType }) =>
      setInstantSessionRequest({ requestId: null, visitType }),
    'continue-session-in-app': () => requestExtensionSession(EXTENSION_SESSION_REQUEST.CONTINUE),
    'start-session-requested': offerSession,
  } satisfies Partial<PushActions>

  const actions: PushActions = {
    ...starts,
    'extension-state': patchExtensionState,
    'extension-installed': handleExtensionInstalled,
    'extension-analytics': ({ analytics: { event, ...properties }, occurredAt }) =>
      track(event, properties, occurredAt),
    'open-support': () => openSupportChatWithMessage(),
    'show-session': showSession,

    'end-session-requested': () => requestExtensionSession(EXTENSION_SESSION_REQUEST.END),
    'end-session-in-background': ({ requestId }) => setBackgroundEndRequest(requestId),
    'reminder-action': ({ reminderId }) => setReminderActionId(reminderId),

    'awaiting-call-state': ({ callDetected, platform }) => setAwaitingCallState(callDetected, platform),
    'call-tab-ready': markCallTabReady,
    'call-tab-moved': requestMovedCall,
    'call-output-changed': ({ output }) => playCallOn(output),
    'call-started': (push) => {
      // One that was ended on another device would keep this call from being recorded.
      void endSessionIfClosed()
      callStarted(push)
    },
    'call-ended': callEnded,
  }

  useExtensionLink(canRecord, (push) => {
    if (canRecord || !(push.type in starts)) act(actions, push)
    else if ('requestId' in push) postBackgroundStartResult(push.requestId, MAY_NOT_RECORD)
    else sayMayNotRecord()
  })
  useExtensionStartLinks((link) => {
    if (canRecord || link.kind === 'installed') openStartLink(link)
    else sayMayNotRecord()
  })
}

const MAY_NOT_RECORD = { status: 'failed', reason: BACKGROUND_START_FAILURE.MAY_NOT_RECORD } as const
const sayMayNotRecord = () => toast.info(t('widget.sessions.cannotRecord.title'))

function openStartLink(link: ExtensionStartLink) {
  if (link.kind === 'installed') handleExtensionInstalled()
  else if (link.kind === 'call') offerSession({ platform: link.platform, autoStart: false })
  else pushInAppNotification({ kind: 'browser-extension-instant-session', visitType: link.visitType })
}

/** The page of the visit that this page records or recorded last. */
function useShowSession() {
  const navigate = useNavigate()
  return () => {
    const { visitId } = getLiveVisitState()
    if (visitId === null) return
    const to = hasLiveVisit() ? '/visits/$visitId/session' : '/visits/$visitId'
    void navigate({ to, params: { visitId: String(visitId) } })
  }
}
