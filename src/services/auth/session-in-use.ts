import { heldTabLocks, holdTabLock } from '@/utils/windows/tab-lock'

const LOCK = 'halvend:session-in-use'

/**
 * While a tab records, no link that somebody else may have made ends its session. Gives the function that lets go.
 */
export const holdSession = () => holdTabLock(LOCK)

export const isSessionHeld = async () => (await heldTabLocks()).includes(LOCK)
