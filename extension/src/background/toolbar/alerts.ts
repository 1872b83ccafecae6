// The alerts that pages handed over, and the events for which the popup has opened by itself. Both outlive the worker.
// What arrives while the stored state is still being read is newer than it, and wins.
import { CRITICAL_EXTENSION_ALERTS, EXTENSION_ALERT } from '@/services/browser-extension/constants'
import type { ExtensionAlert } from '@/services/browser-extension/messages/app-messages'
import type { ExtensionAlertKind } from '@/services/browser-extension/types'
import type { PopupAlert } from '../../shared/messages'
import { activeAlertFor, isCriticalEvent, isPast, type ReceivedAlert } from './active-alert'
import { isSessionLive, mayRecord, readInterruptionCause } from '../app/reported-sessions'
import { readStoredAlerts, writeStoredAlerts } from './stored-alerts'

const received = new Map<ExtensionAlertKind, ReceivedAlert>()
const openedEvents = new Set<string>()
const changedKinds = new Set<ExtensionAlertKind>()
let restoring: Promise<void> | undefined
/** Who is signed in, as far as a page has said. */
let currentUserId: number | undefined

export function receiveAlert(alert: ExtensionAlert, now = Date.now()): void {
  // The session's own state says this better, and also when it is over.
  if (alert.kind === EXTENSION_ALERT.RECORDING_INTERRUPTED) return
  received.set(alert.kind, { ...alert, receivedAt: now, userId: currentUserId })
  changedKinds.add(alert.kind)
  void persist()
}

export function clearAlert(kind: ExtensionAlertKind): void {
  received.delete(kind)
  changedKinds.add(kind)
  void persist()
}

/** The session that was announced before this one began, and was due by its end, was this one. */
export function forgetBegunSession(liveSince: number): void {
  const next = received.get(EXTENSION_ALERT.UPCOMING_SESSION)
  if (next && next.receivedAt <= liveSince && next.at <= Date.now()) clearAlert(next.kind)
}

/** What another person was told, such as who comes next, goes. */
export function keepAlertsFor(userId: number): Promise<void> {
  currentUserId = userId
  return persist()
}

/** Trouble is over when the session records again, or has ended: pages only tell when it begins. */
export function clearTrouble(): void {
  for (const kind of CRITICAL_EXTENSION_ALERTS) {
    received.delete(kind)
    changedKinds.add(kind)
  }
  void persist()
}

/** The next session may open the popup for the same kind again. */
export function forgetOpenedTrouble(): void {
  for (const event of openedEvents) if (isCriticalEvent(event)) openedEvents.delete(event)
  void persist()
}

/** The one that badge and popup show now. */
export const readActiveAlert = (now = Date.now()): PopupAlert | null =>
  isSessionLive() || mayRecord()
    ? activeAlertFor([...received.values()], readInterruptionCause(), now, isSessionLive())
    : null

export const wasAutoOpened = (event: string) => openedEvents.has(event)

export function markAutoOpened(event: string): void {
  openedEvents.add(event)
  void persist()
}

/** Once in a worker's life; all who call share it. */
export function restoreAlerts(): Promise<void> {
  restoring ??= restore()
  return restoring
}

async function restore(): Promise<void> {
  const { receivedAlerts, autoOpenedAlerts } = await readStoredAlerts()
  for (const alert of receivedAlerts) if (!changedKinds.has(alert.kind)) received.set(alert.kind, alert)
  for (const event of autoOpenedAlerts) openedEvents.add(event)
}

/** Nothing of a session is kept for longer than it is shown. */
export async function dropPastAlerts(now = Date.now()): Promise<void> {
  await restoreAlerts()
  if ([...received.values()].some((alert) => isPast(alert, now))) await persist(now)
}

async function persist(now = Date.now()): Promise<void> {
  await restoreAlerts()
  for (const alert of received.values()) {
    const isForeign = currentUserId !== undefined && alert.userId !== currentUserId
    if (isForeign || isPast(alert, now)) received.delete(alert.kind)
  }
  await writeStoredAlerts({ receivedAlerts: [...received.values()], autoOpenedAlerts: [...openedEvents] })
}
