/*
 * Keeps the toolbar's alerts in the browser's session storage, which is emptied when the browser
 * closes or the extension reloads. Reading checks each entry on its own, so a malformed one is
 * dropped without the rest, and a failed read gives two empty lists.
 */
import * as z from 'zod/mini'
import { EXTENSION_ALERT, REMINDER_ACTION } from '@/services/browser-extension/constants'
import type { ReceivedAlert } from './active-alert'

/**
 * A value of the wrong type reads as undefined instead of failing the whole alert. `kind`, `at`
 * and `receivedAt` have no such fallback: without them the alert is dropped.
 */
const optionalText = z.catch(z.optional(z.string()), undefined)

const receivedAlertSchema = z.object({
  kind: z.enum(EXTENSION_ALERT),
  at: z.number(),
  receivedAt: z.number(),
  userId: z.catch(z.optional(z.number()), undefined),
  name: optionalText,
  reminderId: optionalText,
  reminderAction: z.catch(z.optional(z.enum(REMINDER_ACTION)), undefined),
})

interface StoredAlerts {
  receivedAlerts: ReceivedAlert[]
  /** The events for which the popup has opened by itself. */
  autoOpenedAlerts: string[]
}

/** What cannot be read is left out: the rest still counts. */
export async function readStoredAlerts(): Promise<StoredAlerts> {
  const stored = await chrome.storage.session
    .get(['receivedAlerts', 'autoOpenedAlerts'])
    .catch((): Record<string, unknown> => ({}))
  return {
    receivedAlerts: validOf(receivedAlertSchema, stored.receivedAlerts),
    autoOpenedAlerts: validOf(z.string(), stored.autoOpenedAlerts),
  }
}

/**
 * Replaces both lists whole, so the caller passes everything that is to remain. A failed write
 * resolves like any other.
 */
export async function writeStoredAlerts(alerts: StoredAlerts): Promise<void> {
  await chrome.storage.session.set(alerts).catch(() => undefined)
}

function validOf<Item>(schema: z.ZodMiniType<Item>, list: unknown): Item[] {
  if (!Array.isArray(list)) return []
  return list.flatMap((item) => {
    const read = schema.safeParse(item)
    return read.success ? [read.data] : []
  })
}
