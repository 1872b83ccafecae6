import type { ChatDepth } from '../stream/chat-depth'
import type { ChatError } from '../stream/chat-errors'
import type { ChatStreamEvent } from '../stream/events'
import { applyStreamEvent } from './apply-event'
import type { ChatTurn } from './chat-turn'

/** With what the last message went out; going on with its answer takes the same. */
export interface LastTurn {
  chatId: number
  depth: ChatDepth
  evidence: boolean
}

/**
 * - `starting`: the chat is being made, or the request is on its way
 * - `streaming`: the answer arrives
 * - `stopping`: the clinician stopped it, and the backend winds up
 * - `settling`: the stream is over, the stored answer is being read
 */
type RunningStatus = 'starting' | 'streaming' | 'stopping' | 'settling'

export type TurnState = {
  /** Counts the runs. What belongs to an older one changes nothing. */
  run: number
  error: ChatError | null
  lastTurn: LastTurn | null
} & ({ status: 'idle'; turn: null } | { status: RunningStatus; turn: ChatTurn })

export type TurnFact =
  | { type: 'runStarted'; run: number; turn: ChatTurn }
  | { type: 'streamOpened'; run: number; lastTurn: LastTurn | null }
  | { type: 'eventsArrived'; run: number; events: readonly ChatStreamEvent[] }
  | { type: 'stopRequested'; run: number }
  | { type: 'streamEnded'; run: number; error: ChatError | null }
  /** The stored messages stand in the chat. */
  | { type: 'chatSettled'; run: number; hasAnswer: boolean }
  /** Nothing was sent, or it was refused. */
  | { type: 'runRefused'; run: number }
  /** The clinician went elsewhere, or took the message back before it was sent. */
  | { type: 'runLeft' }

export const IDLE: TurnState = { status: 'idle', run: 0, turn: null, error: null, lastTurn: null }

export function nextTurnState(state: TurnState, fact: TurnFact): TurnState {
  if (fact.type === 'runStarted') {
    return { ...state, status: 'starting', run: fact.run, turn: fact.turn, error: null }
  }
  if (fact.type === 'runLeft') return { ...state, ...noTurn, error: null }
  if (fact.run !== state.run || state.status === 'idle') return state
  switch (fact.type) {
    case 'streamOpened':
      return {
        ...state,
        status: state.status === 'stopping' ? 'stopping' : 'streaming',
        lastTurn: fact.lastTurn,
      }
    case 'eventsArrived': {
      const answer = fact.events.reduce((answer, event) => applyStreamEvent(answer, event), state.turn.answer)
      return { ...state, turn: { ...state.turn, answer } }
    }
    case 'stopRequested':
      return { ...state, status: 'stopping' }
    case 'streamEnded':
      return { ...state, status: state.status === 'stopping' ? 'stopping' : 'settling', error: fact.error }
    case 'chatSettled':
      return { ...state, ...noTurn, error: fact.hasAnswer ? null : state.error }
    case 'runRefused':
      return { ...state, ...noTurn }
  }
}

const noTurn = { status: 'idle', turn: null } as const
