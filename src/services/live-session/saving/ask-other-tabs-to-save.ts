import { heldTabLocks, holdTabLock } from '@/utils/tab-lock'

/**
 * Before a sign-out, or before a session goes on, ends or gives way to another here, the other tabs stop and save what
 * only they know. Each tab that answers holds a lock while it lives: so a closed one is not waited for.
 */

const CHANNEL = 'halvend:save-request'
const LONGEST_WAIT_MS = 5_000

type Message = { type: 'save'; tabs: string[]; visitId?: number } | { type: 'saved'; tab: string }

function tell(channel: BroadcastChannel, message: Message) {
  // oxlint-disable-next-line unicorn/require-post-message-target-origin -- only pages of this origin hear the channel
  channel.postMessage(message)
}

const answeredHere = new Set<string>()
let requestsHeard = 0

/** Whether another tab has asked since: what was begun here before is not wanted any more. */
export function watchSaveRequests() {
  const before = requestsHeard
  return () => requestsHeard > before
}

/**
 * Done when every other tab has saved or failed to, after 5 seconds at the latest. A tab that records another visit than
 * the given one goes on.
 */
export async function askOtherTabsToSave(visitId?: number): Promise<void> {
  const locks = await heldTabLocks()
  const tabs = locks.filter((name) => name.startsWith(CHANNEL) && !answeredHere.has(name))
  if (tabs.length === 0) return
  const channel = new BroadcastChannel(CHANNEL)
  await new Promise<void>((resolve) => {
    const unsaved = new Set(tabs)
    setTimeout(resolve, LONGEST_WAIT_MS)
    channel.addEventListener('message', ({ data }: MessageEvent<Message>) => {
      if (data.type === 'saved') unsaved.delete(data.tab)
      if (unsaved.size === 0) resolve()
    })
    tell(channel, { type: 'save', tabs, visitId })
  })
  channel.close()
}

/** Saves when another tab asks for it, until the returned function is called. */
export function answerSaveRequests(save: (visitId?: number) => Promise<unknown>): () => void {
  const tab = `${CHANNEL}/${crypto.randomUUID()}`
  const channel = new BroadcastChannel(CHANNEL)
  channel.addEventListener('message', ({ data }: MessageEvent<Message>) => {
    if (data.type !== 'save' || !data.tabs.includes(tab)) return
    const answer = () => tell(channel, { type: 'saved', tab })
    requestsHeard += 1
    void save(data.visitId).then(answer, answer)
  })

  const letGo = holdTabLock(tab)
  answeredHere.add(tab)
  return () => {
    answeredHere.delete(tab)
    channel.close()
    letGo()
  }
}
