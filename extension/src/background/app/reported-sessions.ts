import { BACKGROUND_START_FAILURE } from '@/services/browser-extension/constants'
import type { SessionState } from '@/services/browser-extension/messages/app-messages'
import type { BackgroundStartFailure, ExtensionInterruptionCause } from '@/services/browser-extension/types'
import { isAppTabConnected } from './app-ports'

// What the pages of the application last said about their sessions. A stopped worker forgets it; the pages say it
// again when they connect. Each map keeps the order in which the pages came to it.

const startedAtByTab = new Map<number, number | null>()
const lastStartByTab = new Map<number, number>()
const recordedSecondsByTab = new Map<number, number>()
const causeByTab = new Map<number, ExtensionInterruptionCause>()
const pausedTabs = new Set<number>()
const waitingTabs = new Set<number>()
/** Their pages are signed in as somebody who may not record. */
const nonRecorderTabs = new Set<number>()
const startingTabs = new Set<number>()
const listeners = new Set<() => void>()
/** Of a worker that has just started nobody knows. */
let hasPageLeft = true

export function receiveSessionState(tabId: number, state: SessionState): void {
  const before = currentAnswers()
  keep(startedAtByTab, tabId, state.live ? state.recordingStartedAt : undefined)
  keep(
    lastStartByTab,
    tabId,
    state.live ? (state.recordingStartedAt ?? lastStartByTab.get(tabId)) : undefined,
  )
  keep(recordedSecondsByTab, tabId, state.live ? (state.recordedSeconds ?? undefined) : undefined)
  keep(causeByTab, tabId, state.live && state.interrupted ? causeOf(state) : undefined)
  if (state.live && state.paused) pausedTabs.add(tabId)
  else pausedTabs.delete(tabId)
  if (state.waitsForClinician) waitingTabs.add(tabId)
  else waitingTabs.delete(tabId)
  if (state.mayRecord === false) nonRecorderTabs.add(tabId)
  else nonRecorderTabs.delete(tabId)
  if (state.live) hasPageLeft = false
  if (currentAnswers() !== before) for (const listener of listeners) listener()
}

export function forgetAppTab(tabId: number): void {
  if (hasSession(tabId)) hasPageLeft = true
  receiveSessionState(tabId, { live: false, recordingStartedAt: null })
}

/** Hears when a session starts, ends, pauses, goes on, or is interrupted for another reason, and who may have one. */
export function onSessionChange(listener: () => void): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

export const isSessionLive = () => startedAtByTab.size > 0
/** The clinician is in another call: it gives way to the next session, and goes on when they come back. */
export const isSessionWaiting = () => !isSessionLive() && waitingTabs.size > 0
/** One that records, is paused or cut off, or waits. */
export const hasSession = (tabId: number) => startedAtByTab.has(tabId) || waitingTabs.has(tabId)
/** As far as the pages say: without one, or with an older one, anybody may. */
export const mayRecord = () => nonRecorderTabs.size === 0
/** The page that recorded went without a word that its session is over. It may only be loaded again. */
export const isPageAway = () => !isSessionLive() && hasPageLeft
export const isSessionPaused = () => isSessionLive() && liveTabs().every((tabId) => pausedTabs.has(tabId))
export const isSessionRecording = () =>
  liveTabs().some((tabId) => !pausedTabs.has(tabId) && !causeByTab.has(tabId))

export const readInterruptionCause = () => firstOf(causeByTab)
export const readRecordingStartedAt = () =>
  [...startedAtByTab.values()].find((startedAt) => startedAt !== null) ?? null
/** Since when the recording that was cut off ran, else the one that runs: in an interruption the clock stands. */
export function readLastRecordingStart(): number | null {
  const [tabId] = [...causeByTab.keys(), ...lastStartByTab.keys()]
  return tabId === undefined ? null : (lastStartByTab.get(tabId) ?? null)
}
export const readRecordedSeconds = () => firstOf(recordedSecondsByTab)

/** What keeps a session from starting now. */
export function obstacleToStart(isStarting = false): BackgroundStartFailure | null {
  if (isStarting || isSessionLive()) return BACKGROUND_START_FAILURE.SESSION_BUSY
  return mayRecord() ? null : BACKGROUND_START_FAILURE.MAY_NOT_RECORD
}

/** Tabs on which the extension runs a start. Whoever changes that draws the toolbar anew. */
export const startingTabIds = (): ReadonlySet<number> => startingTabs
export const isStarting = () => startingTabs.size > 0
export const isStartingOnTab = (tabId: number) => startingTabs.has(tabId)
/**
 * One call starts at a time: the page that starts asks for "the call", and would record the one that was clicked last.
 * A start without a call marks the application's own tab.
 */
export const isCallStarting = () => [...startingTabs].some((tabId) => !isAppTabConnected(tabId))
export function setStartingOnTab(tabId: number, isStarting: boolean): void {
  if (isStarting) startingTabs.add(tabId)
  else startingTabs.delete(tabId)
}

export const liveTabs = () => [...startedAtByTab.keys()]
const firstOf = <Value>(map: ReadonlyMap<number, Value>): Value | null => map.values().next().value ?? null
const currentAnswers = () =>
  `${isSessionLive()} ${isSessionWaiting()} ${isSessionPaused()} ${readInterruptionCause()} ${mayRecord()}`

function keep<Value>(map: Map<number, Value>, tabId: number, value: Value | undefined) {
  if (value === undefined) map.delete(tabId)
  else map.set(tabId, value)
}

/** Older pages tell no cause, only whether it was the microphone. */
const causeOf = ({ interruptionCause, interruptedByMicrophone }: SessionState) =>
  interruptionCause ?? (interruptedByMicrophone ? 'microphone' : 'network')
