import type { EnginePlatform } from '../platform'
import type { EngineEvents, StartOptions } from '../records'
import type { SessionEvent, SessionState } from './session-state'

/** What the parts of the engine share. */
export interface Core {
  readonly platform: EnginePlatform
  /** As it is at this moment: read it anew after every wait. */
  readonly state: SessionState
  /** How the session that runs, or ran last, was started. */
  readonly options: StartOptions
  dispatch: (event: SessionEvent) => void
  emit: <Name extends keyof EngineEvents>(name: Name, detail: EngineEvents[Name]) => void
}
