import type { CallRoom } from './call-room'
import type { CallPage } from './call-platforms'

/**
 * A tab that is in a call, or was. Its address alone does not tell: once a call is joined, some platforms take its room
 * out of it, and a call that is over often keeps its tab. Then the sound tells.
 */
export interface CallTab {
  tabId: number
  room: CallRoom
  page: CallPage
  isInCall: boolean
  /** It may still be in the call that seemed to be over. */
  isInDoubt: boolean
  /** Where others have spoken in this call. */
  voice: 'nowhere' | 'on an earlier page' | 'here'
  isHeard: boolean
  /** Without end when there was never a sound. */
  silentSince: number
  /** Counts the calls as they begin. Nobody knows it of those that are found when the worker starts: they have 0. */
  began: number
  openerTabId: number | undefined
}

/** The rooms are stored nowhere: a worker that was stopped learns them anew from the tabs. */
export const callTabs = new Map<number, CallTab>()

/** A call page may pass through other addresses without leaving its call. */
const URL_FLAP_GRACE_MS = 3_000
/** A patient may think for a while. */
export const SILENCE_ENDS_CALL_MS = 30_000
/** Chimes are shorter. */
const VOICE_MS = 5_000

/**
 * How a call ends: for certain, or because nobody is heard any more. In doubt, nobody has come yet, and the tab may show
 * the joined call at an address that we don't know.
 */
export type CallEnd = 'over' | 'silent' | 'in doubt'

interface Change {
  afterMs: number
  to: 'heard' | 'forgotten' | CallEnd
}

/** What becomes of the tab if it stays as it is; null for nothing. */
export function changeOf({ page, isInCall, voice, isHeard }: CallTab): Change | null {
  if (isHeard) return isInCall && voice === 'here' ? null : { afterMs: VOICE_MS, to: 'heard' }
  if (page === 'room') return null
  const mayPatientCome = voice === 'nowhere' && page !== 'elsewhere'
  if (!isInCall) {
    return mayPatientCome || page === 'joined' ? null : { afterMs: SILENCE_ENDS_CALL_MS, to: 'forgotten' }
  }
  if (mayPatientCome) return page === 'joined' ? null : { afterMs: URL_FLAP_GRACE_MS, to: 'in doubt' }
  return voice === 'here' || page === 'joined'
    ? { afterMs: SILENCE_ENDS_CALL_MS, to: 'silent' }
    : { afterMs: URL_FLAP_GRACE_MS, to: 'over' }
}
