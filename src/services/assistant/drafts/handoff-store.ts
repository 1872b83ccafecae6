import { create } from 'zustand'
import { backendSession } from '@/config/backend/backend-session'
import { whenTrue } from '@/utils/when-true'

/** A summary of a practice chat, being written for the chat of a patient. */
export interface Handoff {
  /** The clinician's own words, without the patient's name. */
  draft: string
  /** The message of the practice chat from which this comes. */
  messageId: number | null
  phase: 'waiting' | 'writing' | 'done' | 'failed'
  text: string
}

interface HandoffStore {
  /** By patient. */
  handoffs: Readonly<Record<number, Handoff>>
}

export const useHandoffStore = create<HandoffStore>(() => ({ handoffs: {} }))

/** The streams behind the hand-offs, by patient. */
const connections = new Map<number, AbortController>()

export const useHandoff = (patientId: number | null): Handoff | null =>
  useHandoffStore(({ handoffs }) => (patientId === null ? null : (handoffs[patientId] ?? null)))

/** The message from which a chat comes that is made now: it is known as soon as the summary begins. */
export async function handoffMessageOf(patientId: number): Promise<number | null> {
  const untilAuthorIsHere = backendSession.forThisUser()
  const current = () => useHandoffStore.getState().handoffs[patientId]
  await whenTrue(() => {
    const handoff = current()
    return !handoff || handoff.messageId !== null || handoff.phase === 'done' || handoff.phase === 'failed'
  }, useHandoffStore.subscribe)
  await untilAuthorIsHere()
  return current()?.messageId ?? null
}

/** Begins anew for a patient. What the signal ends is no longer the patient's hand-off. */
export function openHandoff(patientId: number, draft: string): AbortSignal {
  cancelHandoff(patientId)
  const connection = new AbortController()
  connections.set(patientId, connection)
  const opened: Handoff = { draft, messageId: null, phase: 'waiting', text: '' }
  useHandoffStore.setState(({ handoffs }) => ({ handoffs: { ...handoffs, [patientId]: opened } }))
  return connection.signal
}

export function patchHandoff(patientId: number, patch: Partial<Handoff>) {
  useHandoffStore.setState((state) => {
    const handoff = state.handoffs[patientId]
    return handoff ? { handoffs: { ...state.handoffs, [patientId]: { ...handoff, ...patch } } } : state
  })
}

/** Ends the stream; what has been written stays. */
export function cancelHandoff(patientId: number) {
  connections.get(patientId)?.abort()
  connections.delete(patientId)
}

/** Ends a hand-off, and gives what has become of it. */
export function takeHandoff(patientId: number): Handoff | null {
  const { [patientId]: taken = null, ...others } = useHandoffStore.getState().handoffs
  cancelHandoff(patientId)
  useHandoffStore.setState({ handoffs: others })
  return taken
}

export function resetHandoffs() {
  for (const patientId of connections.keys()) cancelHandoff(patientId)
  useHandoffStore.setState({ handoffs: {} })
}
