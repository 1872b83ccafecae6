import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
import { useDesktopStartRequests } from '@/services/live-session'

/** Starts what the desktop shell asks for, after the question about the session that is open. */
export const ActiveSessionConfirmHost = () => <ActiveSessionConfirmDialog {...useDesktopStartRequests()} />
