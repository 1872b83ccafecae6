import {
  EXTENSION_SESSION_REQUEST,
  postBackgroundEndResult,
  useExtensionRequest,
} from '@/services/browser-extension'
import { VISIT_TYPE } from '@/services/visits/records'
import { useMovedCall } from '../calls/moved-call'
import { useEndLiveVisit } from '../end/end-live-visit'
import { useBackgroundSessions } from './background-sessions'
import { useFrontSessions } from './front-sessions'

/** Starts and ends sessions for the extension. Draw the question about a session that is open already. */
export function useExtensionSessions() {
  const endLiveVisit = useEndLiveVisit()
  const { startInFront, activeSessionConfirm } = useFrontSessions()
  const { startFromCall, startWithoutCall } = useBackgroundSessions()

  useExtensionRequest('session', (request) =>
    request === EXTENSION_SESSION_REQUEST.END
      ? endLiveVisit()
      : startInFront({
          visitType: VISIT_TYPE.Telehealth,
          takesCallTab: request === EXTENSION_SESSION_REQUEST.CONTINUE,
        }),
  )
  useExtensionRequest('instantSession', ({ requestId, visitType }) =>
    requestId === null ? startInFront({ visitType }) : startWithoutCall(requestId, visitType),
  )
  useExtensionRequest('movedCall', useMovedCall())
  useExtensionRequest('backgroundStart', startFromCall)
  useExtensionRequest('backgroundEnd', async (requestId) => {
    postBackgroundEndResult(requestId, await endLiveVisit())
  })
  return activeSessionConfirm
}
