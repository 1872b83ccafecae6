import { CALL_PLATFORM } from '@/services/browser-extension/constants'
import type { CallPlatform } from '@/services/browser-extension/types'
import * as z from 'zod/mini'
import { activeCallSchema, startFailureSchema } from '../../shared/messages'
import { createTaskQueue } from '../task-queue'

// All that the extension keeps of calls until the browser closes: tabs and platforms, never an address. What is
// stored in another shape counts as absent.

/** Tabs in call rooms, by tab id. */
export type CallRooms = Record<string, CallPlatform>

const platformSchema = z.enum(CALL_PLATFORM)
const isRoom = (entry: [string, unknown]): entry is [string, CallPlatform] =>
  platformSchema.safeParse(entry[1]).success
const callRoomsSchema = z.pipe(
  z.record(z.string(), z.unknown()),
  z.transform((rooms): CallRooms => Object.fromEntries(Object.entries(rooms).filter(isRoom))),
)

const orNull = <Schema extends z.ZodMiniType>(schema: Schema) => z.catch(z.nullable(schema), null)

const recordSchema = z.object({
  /** The call that is offered, started and handed over. */
  activeCall: orNull(activeCallSchema),
  /** The call whose sound was last handed to the application, and the page whose session records it. */
  capturedCall: orNull(z.extend(activeCallSchema, { recordedIn: z.optional(z.number()) })),
  callRooms: z.catch(callRoomsSchema, {}),
  /** The call whose tab was in front last. */
  seenCallTabId: orNull(z.number()),
  /** Calls that were opened behind another page, or beside a session. Each is offered once it is seen without one. */
  unofferedCallTabIds: z.catch(z.array(z.number()), []),
  /** The last start that failed, and whether the popup has shown it. */
  startFailure: orNull(z.extend(startFailureSchema, { seen: z.boolean() })),
  /** How often the popup came back by itself on the call's tab. */
  popupReopens: orNull(z.object({ tabId: z.number(), reopens: z.number() })),
  /** Where the clinician closed the card in the call's page. */
  callCardDismissed: orNull(z.number()),
  /** Where that card was last reported as shown. */
  callCardShown: orNull(z.number()),
  /** The application's tab that waits for a click on the call's tab. */
  awaitingAppTabId: orNull(z.number()),
})
export type CallRecord = z.infer<typeof recordSchema>

/** Outlives an update of the extension, which empties the rest: the session goes on, and so does its call. */
const LASTING = 'capturedCall'

export async function readCallRecord(): Promise<CallRecord> {
  const { session, local } = chrome.storage
  const [record, lasting] = await Promise.all([
    session.get(Object.keys(recordSchema.shape)),
    local.get(LASTING),
  ])
  return recordSchema.parse({ ...record, ...lasting })
}

const inTurn = createTaskQueue()

/**
 * Changes the fields that `change` names, null removing one, and says whether it named any. Changes wait for each
 * other, so that none writes back what another has just replaced.
 */
export function changeCallRecord(
  change: (record: CallRecord) => Partial<CallRecord> | null,
): Promise<boolean> {
  return inTurn(async () => {
    const changed = change(await readCallRecord())
    if (!changed) return false
    const { [LASTING]: lasting, ...others } = changed
    await write(chrome.storage.session, others)
    if (lasting !== undefined) await write(chrome.storage.local, { [LASTING]: lasting })
    return true
  })
}

async function write(area: chrome.storage.StorageArea, changed: Partial<CallRecord>): Promise<void> {
  const isRemoved = ([, value]: [string, unknown]) => value === null
  const entries = Object.entries(changed)
  const removed = entries.filter(isRemoved).map(([key]) => key)
  const kept = entries.filter((entry) => !isRemoved(entry))
  if (kept.length > 0) await area.set(Object.fromEntries(kept))
  if (removed.length > 0) await area.remove(removed)
}
