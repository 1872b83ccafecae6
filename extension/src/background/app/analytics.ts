import {
  extensionAnalyticsSchema,
  type ExtensionAnalytics,
} from '@/services/browser-extension/messages/extension-analytics'
import * as z from 'zod/mini'
import { postToConnectedApp, postToTab } from './app-ports'
import { createTaskQueue } from '../task-queue'

// Usage events go to the application, which reports them. Without a page of it they wait in the browser's memory.

const QUEUE_KEY = 'analyticsQueue'
const MAX_QUEUED_EVENTS = 50
const QUEUED_EVENT_TTL_MS = 24 * 60 * 60_000

const queuedEventSchema = z.object({ at: z.number(), analytics: extensionAnalyticsSchema })
type QueuedEvent = z.infer<typeof queuedEventSchema>

const inTurn = createTaskQueue()

export function trackEvent(analytics: ExtensionAnalytics): void {
  const event = { at: Date.now(), analytics }
  if (postToConnectedApp(pushOf(event))) return
  void inTurn(async () => writeQueue([...(await readQueue()), event])).catch(ignore)
}

/** Oldest first. What the page does not take stays for the next. */
export async function flushQueuedEvents(appTabId: number): Promise<void> {
  await inTurn(async () => {
    const events = await readQueue()
    await writeQueue(events.filter((event) => !postToTab(appTabId, pushOf(event))))
  }).catch(ignore)
}

const pushOf = ({ at, analytics }: QueuedEvent) =>
  ({ type: 'extension-analytics', analytics, occurredAt: at }) as const

async function readQueue(): Promise<QueuedEvent[]> {
  const { [QUEUE_KEY]: stored } = await chrome.storage.session.get(QUEUE_KEY)
  if (!Array.isArray(stored)) return []
  return stored.flatMap((entry) => {
    const { data: event } = queuedEventSchema.safeParse(entry)
    return event && Date.now() - event.at < QUEUED_EVENT_TTL_MS ? [event] : []
  })
}

function writeQueue(events: QueuedEvent[]): Promise<void> {
  return events.length > 0
    ? chrome.storage.session.set({ [QUEUE_KEY]: events.slice(-MAX_QUEUED_EVENTS) })
    : chrome.storage.session.remove(QUEUE_KEY)
}

/** A lost event must not disturb what it tells of. */
const ignore = () => undefined
