import type { ReactNode } from 'react'
import { UnaskedDialogs } from '@/components/kit/overlays/unasked-dialogs'
import { useHasSessionToFinish } from '@/services/live-session'

/**
 * Around every dialog that comes by itself. Over an open session it would hide "Pause" and "End" while a patient speaks,
 * so it waits until the session has ended.
 */
export const BetweenSessions = ({ children }: { children: ReactNode }) =>
  !useHasSessionToFinish() && <UnaskedDialogs>{children}</UnaskedDialogs>
