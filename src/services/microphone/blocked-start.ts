import { create } from 'zustand'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { probeMicForStart } from './probe-microphone'
import type { MicPermissionCause } from './refusal-guidance'

interface BlockedStart {
  visitId: number
  cause: MicPermissionCause
}

interface BlockedStartStore {
  /** The start that the microphone refused last, until it is allowed. */
  blockedStart: BlockedStart | null
  block: (blockedStart: BlockedStart) => void
  clear: () => void
}

export const useBlockedStartStore = create<BlockedStartStore>((set) => ({
  blockedStart: null,
  block: (blockedStart) => set({ blockedStart }),
  clear: () => set({ blockedStart: null }),
}))

/** True when the visit cannot start; its session page then says why. The desktop shell asks for itself. */
export async function checkMicBeforeStart(visitId: number): Promise<boolean> {
  if (IS_DESKTOP_APP) return false
  const cause = await probeMicForStart()
  const { block, clear } = useBlockedStartStore.getState()
  if (cause) block({ visitId, cause })
  else clear()
  return cause !== null
}
