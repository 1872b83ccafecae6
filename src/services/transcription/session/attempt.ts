import { ignoreFailure } from '../failures'
import type { Core } from './core'

/**
 * One attempt to connect. What it opens either goes into the session as a whole or is closed as a whole, also
 * what opens only after the attempt is over: a microphone, say, that the user allows late.
 */
export function beginAttempt(core: Core, flowId: number) {
  const releases: (() => unknown)[] = []
  let isOver = false
  const isStale = () => isOver || core.state.name !== 'connecting' || core.state.flowId !== flowId
  return {
    isStale,
    stopIfStale() {
      if (isStale()) throw new Error('Nobody waits for this attempt any more')
    },
    /** Says how to close something that the attempt opened. */
    opened: (release: () => unknown) => void releases.push(release),
    /** From now on the session closes what was opened. */
    handOver: () => void releases.splice(0),
    end() {
      isOver = true
      for (const release of releases.toReversed()) ignoreFailure(release)
    },
  }
}

export type Attempt = ReturnType<typeof beginAttempt>
