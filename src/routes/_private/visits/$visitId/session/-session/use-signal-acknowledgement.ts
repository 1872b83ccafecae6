import { useState } from 'react'

/** Whether a signal still has to be shown large. Each new one does, until it is acknowledged. */
export function useSignalAcknowledgement(isSignalled: boolean) {
  const [isAcknowledged, setAcknowledged] = useState(false)
  if (isAcknowledged && !isSignalled) setAcknowledged(false)
  return { needsAttention: isSignalled && !isAcknowledged, acknowledge: () => setAcknowledged(true) }
}
