import { useNavigate } from '@tanstack/react-router'
import { useEffect, useEffectEvent } from 'react'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { EXTENSION_FEATURE } from '@/config/analytics/values'
import {
  createExtensionSessionStateLink,
  EXTENSION_SESSION_REQUEST,
  handleExtensionInstalled,
  markCallTabReady,
  patchExtensionState,
  requestExtensionSession,
  requestMovedCall,
  setAwaitingCallState,
  setBackgroundEndRequest,
  setBackgroundStartRequest,
  setInstantSessionRequest,
  setReminderActionId,
  useBrowserExtensionStatus,
  type ExtensionPush,
} from '@/services/browser-extension'
import { pushInAppNotification } from '@/services/notifications'
import { playCallOn } from '@/services/patient-audio'
import { openSupportChatWithMessage } from '@/services/support-chat'
import { callGoesOn, useExtensionCalls } from '../end/after-call'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { dismissSessionOffer, offerSession } from './call-messages'
import { readExtensionSession } from './session-state'
import { useExtensionStartLinks, type ExtensionStartLink } from './start-links'

type Push = Exclude<ExtensionPush, { type: 'alert-applied' }>
type PushOf<Type> = Extract<Push, { type: Type }>
type PushActions = { [Type in Push['type']]: (push: PushOf<Type>) => void }

function act<Type extends Push['type']>(actions: PushActions, push: PushOf<Type> & { type: Type }) {
  actions[push.type](push)
}

/** Keeps an installed extension informed of the session, and takes what it asks for to where it is done. */
export function useExtensionMessageRouter() {
  const { isUsable } = useBrowserExtensionStatus()
  const showSession = useShowSession()
  const { callStarted, callEnded } = useExtensionCalls()

  const actions: PushActions = {
    'extension-state': patchExtensionState,
    'extension-installed': handleExtensionInstalled,
    'extension-analytics': ({ analytics: { event, ...properties }, occurredAt }) =>
      track(event, properties, occurredAt),
    'open-support': () => openSupportChatWithMessage(),
    'show-session': showSession,

    'start-session-in-background': ({ requestId }) => {
      track(ANALYTICS_EVENT.EXTENSION_FEATURE_USED, { feature: EXTENSION_FEATURE.CALL_DETECTION })
      setBackgroundStartRequest(requestId)
    },
    'start-instant-session': setInstantSessionRequest,
    'start-instant-session-in-app': ({ visitType }) =>
      setInstantSessionRequest({ requestId: null, visitType }),
    'continue-session-in-app': () => requestExtensionSession(EXTENSION_SESSION_REQUEST.CONTINUE),
    'end-session-requested': () => requestExtensionSession(EXTENSION_SESSION_REQUEST.END),
    'end-session-in-background': ({ requestId }) => setBackgroundEndRequest(requestId),
    'reminder-action': ({ reminderId }) => setReminderActionId(reminderId),

    'awaiting-call-state': ({ callDetected, platform }) => setAwaitingCallState(callDetected, platform),
    'call-tab-ready': markCallTabReady,
    'call-tab-moved': () => {
      callGoesOn()
      requestMovedCall()
    },
    'call-output-changed': ({ output }) => playCallOn(output),
    'call-started': ({ platform, otherCall = false }) => callStarted(platform, otherCall),
    'call-ended': ({ platform, ...doubts }) => {
      dismissSessionOffer()
      callEnded(platform, doubts)
    },
    'start-session-requested': offerSession,
  }
  const onPush = useEffectEvent((push: Push) => act(actions, push))

  useEffect(() => {
    if (!isUsable) return undefined
    const link = createExtensionSessionStateLink({
      onPush: (push) => onPush(push),
      readSessionState: readExtensionSession,
    })
    const unsubscribe = useLiveVisitStore.subscribe(link.sessionStateChanged)
    return () => {
      unsubscribe()
      link.close()
    }
  }, [isUsable])

  useExtensionStartLinks(openStartLink)
}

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
