import type { ExtensionPush } from '@/services/browser-extension/messages/extension-pushes'
import { pause } from '@/utils/waiting'
import { stayAwakeUntil } from './stay-awake'

// What no page could take waits for the next page that connects.
const PENDING_TTL_MS = 60_000

let held: { push: ExtensionPush; expiresAt: number }[] = []

export function holdPush(push: ExtensionPush): void {
  held.push({ push, expiresAt: Date.now() + PENDING_TTL_MS })
  stayAwakeUntil(pause(PENDING_TTL_MS))
}

/** What the page does not take stays for the next. */
export function deliverHeldPushes(post: (push: ExtensionPush) => boolean): void {
  held = held.filter(({ expiresAt }) => expiresAt > Date.now())
  while (held[0] && post(held[0].push)) held.shift()
}
