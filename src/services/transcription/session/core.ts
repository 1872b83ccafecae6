import type { EnginePlatform } from '../platform'
import type { EngineEvents, SessionOptions } from '../records'
import type { SessionEvent, SessionState } from './session-state'

/** What the parts of the engine share. */
export interface Core {
  readonly platform: EnginePlatform
  /** As it is at this moment: read it anew after every wait. */
  readonly state: SessionState
  /** Of the session that runs or ran last; its `getToken` stands in the state. */
  readonly options: SessionOptions
  /** False when the state does not handle the event; then nothing happened. */
  dispatch: (event: SessionEvent) => boolean
  emit: <Name extends keyof EngineEvents>(name: Name, detail: EngineEvents[Name]) => void
}
