import type { EventProperties } from './analytics-properties'

type EventName = keyof EventProperties

type EventArguments<Name extends EventName> = EventProperties[Name] extends undefined
  ? [properties?: undefined, timestamp?: number]
  : [properties: EventProperties[Name], timestamp?: number]

/** Sends one usage event. `timestamp` (ms) is for an event that happened earlier, elsewhere. Never fails. */
export function track<Name extends EventName>(_name: Name, ..._details: EventArguments<Name>): void {}

/** Forgets who the events are about. */
export function resetAnalytics(): void {}
