import type { ExtensionPush } from '@/services/browser-extension/messages/extension-pushes'
import { pause } from '@/utils/waiting'
import { stayAwakeUntil } from './stay-awake'

// What no page could take waits for the next page that connects.
const PENDING_TTL_MS = 60_000
/** Somebody may have to sign in first, and the clinician has asked for it. */
const PENDING_START_TTL_MS = 5 * 60_000

let held: { push: ExtensionPush; expiresAt: number }[] = []

export function holdPush(push: ExtensionPush): void {
  const keptMs = push.type === 'start-session-requested' ? PENDING_START_TTL_MS : PENDING_TTL_MS
  held.push({ push, expiresAt: Date.now() + keptMs })
  stayAwakeUntil(pause(keptMs))
}

/** What the page does not take stays for the next. */
export function deliverHeldPushes(post: (push: ExtensionPush) => boolean): void {
  held = held.filter(({ expiresAt }) => expiresAt > Date.now())
  while (held[0] && post(held[0].push)) held.shift()
}
