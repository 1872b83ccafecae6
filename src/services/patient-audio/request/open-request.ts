import { create } from 'zustand'
import { onSignedOut } from '@/services/auth'
import { PATIENT_AUDIO_RESULT, type PatientAudioResult, type ShareFailure } from '../records'

export type PatientAudioDialog = 'extensionWait' | 'share' | 'choice' | 'speakerMode' | 'computerRequired'

/** A session that waits for the answer how its patient is heard. */
export interface OpenRequest {
  visitId: number
  /** None while the browser itself asks. */
  dialog: PatientAudioDialog | null
  /** Why the last try to share a tab brought nothing. */
  failure: ShareFailure | null
  /** A tab is being asked for, from the browser's picker or from the extension. */
  isCapturing: boolean
  /** The last click on the extension brought no sound. */
  hasCallTabFailed: boolean
  /** Since when the extension hands the call's tab to this page, in milliseconds. */
  waitingSince: number | null
  /** Ends with the answer. Whatever is captured after it is let go. */
  signal: AbortSignal
  answer: (result: PatientAudioResult) => void
}

type RequestStore = { request: OpenRequest | null }
export const useRequestStore = create<RequestStore>(() => ({ request: null }))

export const cancelOpenRequest = () =>
  useRequestStore.getState().request?.answer(PATIENT_AUDIO_RESULT.CANCELLED)
onSignedOut(cancelOpenRequest)

/** One request at a time: a new one cancels the one before. */
export function openRequest(visitId: number): OpenRequest & { answered: Promise<PatientAudioResult> } {
  cancelOpenRequest()
  const open = new AbortController()
  let settle: (result: PatientAudioResult) => void
  const answered = new Promise<PatientAudioResult>((resolve) => (settle = resolve))
  function answer(result: PatientAudioResult) {
    if (open.signal.aborted) return
    open.abort()
    useRequestStore.setState({ request: null })
    settle(result)
  }
  const { signal } = open
  const request: OpenRequest = {
    visitId,
    dialog: null,
    failure: null,
    isCapturing: false,
    hasCallTabFailed: false,
    waitingSince: null,
    signal,
    answer,
  }
  useRequestStore.setState({ request })
  return { ...request, answered }
}

/** What comes after the answer changes nothing. */
export function changeRequest({ signal }: OpenRequest, change: Partial<OpenRequest>) {
  if (signal.aborted) return
  useRequestStore.setState(({ request }) => ({ request: request && { ...request, ...change } }))
}
