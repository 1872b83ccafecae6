import { t } from '@/i18n'
import {
  getMicPermissionGuidance,
  MIC_PERMISSION_ACTION,
  type MicPermissionCause,
} from '@/services/microphone'

/** What a grant leads to. */
export type MicContinuation = 'start' | 'resume'

/** What the button promises with which a clinician says that the microphone is allowed now. */
export type MicManualContinuation = MicContinuation | 'ready'

const BODY = {
  start: {
    onGrant: 'microphone.blocked.pendingBody',
    onPress: 'microphone.blocked.pendingBodyAfterReload',
  },
  resume: {
    onGrant: 'microphone.blocked.interruptedBody',
    onPress: 'microphone.blocked.interruptedBodyAfterReload',
  },
} as const

/** `continuesOnGrant`: the recording goes on by itself, unless the page has to be loaded anew for the grant. */
export function micBlockedCopy(
  cause: MicPermissionCause,
  continuation: MicContinuation,
  continuesOnGrant: boolean,
) {
  const needsReload = getMicPermissionGuidance(cause).action === MIC_PERMISSION_ACTION.RELOAD
  return {
    title: t(`microphone.blocked.title.${cause}`),
    description: t(BODY[continuation][continuesOnGrant && !needsReload ? 'onGrant' : 'onPress']),
  }
}
