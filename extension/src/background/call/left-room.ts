// Once a call is joined, some platforms take its room out of the address. The tab's sound then tells whether it is on.

/** A call page may pass through other addresses without leaving its call. */
const URL_FLAP_GRACE_MS = 3_000
/** A patient may think for a while. */
export const SILENCE_ENDS_CALL_MS = 30_000
/** Chimes are shorter. */
const VOICE_MS = 5_000

/** Of a tab that was in a room and shows another address now. */
export interface LeftRoom {
  /** The platform keeps its calls at this address, but shows other things there, too. */
  isCallPage: boolean
  isInCall: boolean
  /** Somebody was heard in the call since. */
  hasVoice: boolean
}

interface Change {
  afterMs: number
  to: 'heard' | 'over' | 'forgotten'
}

/** What becomes of it if its sound stays as it is; null for nothing. */
export function changeOf({ isCallPage, isInCall, hasVoice }: LeftRoom, isHeard: boolean): Change | null {
  if (isHeard) return isInCall && hasVoice ? null : { afterMs: VOICE_MS, to: 'heard' }
  if (isInCall && hasVoice) return { afterMs: SILENCE_ENDS_CALL_MS, to: 'over' }
  // Nobody else may have joined yet.
  if (isCallPage) return null
  return isInCall
    ? { afterMs: URL_FLAP_GRACE_MS, to: 'over' }
    : { afterMs: SILENCE_ENDS_CALL_MS, to: 'forgotten' }
}
