// What this page knows of the call that its session records, and what follows from what it hears of it.
// 1. Silence alone ends nothing for good: patients listen, fill in forms and are examined. After a while a card asks. Only
//    after minutes without a voice the session ends. Whoever is heard before may be the next patient, where one room serves
//    all: nothing but the clinician knows, so the card asks that instead.
// 2. A call that is over for certain may be joined again, and the clinician may still speak: the session ends once nobody
//    was heard for half a minute. "Keep recording" holds until another call begins, of which it was not said.
// 3. The next patient is never heard in the session of the last one. Where that one's call may only be silent, the session
//    waits for the clinician to come back, and gives way to the next one.

const SILENCE_ASKS_MS = 90_000
const SILENCE_ENDS_MS = 300_000
const CALL_OVER_ENDS_MS = 30_000

export type RecordedCall =
  | { is: 'on' }
  /** A card asks whether the session is over, too. */
  | { is: 'asked' | 'kept'; isOver: boolean }
  /** After a silence about which nobody has answered. A card asks whether it is the same patient. */
  | { is: 'heard again' }
  /** The clinician is in another call. */
  | { is: 'left' }
  /** So is its session. */
  | { is: 'over' }

export type CallNews =
  | 'call over'
  | 'call may be over'
  | 'call goes on'
  | 'another call'
  | 'another session'
  | 'somebody speaks'
  /** Nobody has spoken for as long as `patienceMs` says. */
  | 'silence'
  | 'keep recording'

export const CALL_ON: RecordedCall = { is: 'on' }
const CALL_OVER: RecordedCall = { is: 'over' }
const HEARD_AGAIN: RecordedCall = { is: 'heard again' }

/** After how much silence there is news; null for none. */
export function patienceMs(call: RecordedCall): number | null {
  switch (call.is) {
    case 'on':
    case 'heard again':
      return SILENCE_ASKS_MS
    case 'asked':
      return call.isOver ? CALL_OVER_ENDS_MS : SILENCE_ENDS_MS - SILENCE_ASKS_MS
    case 'left':
      return SILENCE_ENDS_MS
    case 'kept':
    case 'over':
      return null
  }
}

export function afterNews(call: RecordedCall, news: CallNews): RecordedCall {
  const isOver = (call.is === 'asked' || call.is === 'kept') && call.isOver
  switch (news) {
    case 'call over':
      if (call.is === 'left') return CALL_OVER
      return isOver ? call : { is: 'asked', isOver: true }
    case 'call may be over':
      return call.is === 'on' ? { is: 'asked', isOver: false } : call
    case 'call goes on':
      return CALL_ON
    case 'another call':
      if (!isOver) return { is: 'left' }
      return call.is === 'asked' ? CALL_OVER : { is: 'asked', isOver }
    case 'another session':
      return call.is === 'left' ? CALL_OVER : call
    case 'somebody speaks':
      if (isOver || call.is === 'left' || call.is === 'heard again') return call
      return call.is === 'asked' ? HEARD_AGAIN : CALL_ON
    case 'silence':
      return call.is === 'on' || call.is === 'heard again' ? { is: 'asked', isOver: false } : CALL_OVER
    case 'keep recording':
      if (call.is === 'heard again') return CALL_ON
      return call.is === 'asked' ? { ...call, is: 'kept' } : call
  }
}
