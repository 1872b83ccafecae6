import type { VisitDetail } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import type { KeptWords } from '../live-visit/other-window-steps'

/** What a window tells the others that have the same session open. */
type News = { type: 'saved'; visit: VisitDetail } | { type: 'left'; words: KeptWords }

let channel: BroadcastChannel | null = null

export function followOtherWindows(signal: AbortSignal) {
  const opened = new BroadcastChannel('halvend:recorded-words')
  opened.addEventListener('message', ({ data: news }: MessageEvent<News>) => {
    const live = getLiveVisitState()
    if (news.type === 'saved') live.takeStored(news.visit)
    else live.restoreKeptWords(news.words)
  })
  channel = opened
  signal.addEventListener('abort', () => {
    opened.close()
    if (channel === opened) channel = null
  })
}

export const tellOtherWindows = (news: News) =>
  // oxlint-disable-next-line unicorn/require-post-message-target-origin -- only pages of this origin hear the channel
  channel?.postMessage(news)
