import { z } from 'zod'
import { owedAudioOnDisk } from '@/services/audio-upload'
import { isLiveVisitStatus, visitDetailSchema, type VisitDetail } from '@/services/visits/records'
import { getLiveVisitState } from '../../live-visit/live-visit-store'
import type { KeptWords } from '../../live-visit/other-window-steps'
import type { LiveVisit } from '../../live-visit/records'
import { keptWordsSchema, unsavedWordsOf } from '../left-page/kept-words'
import { hasRecordedMore } from '../recording-update'

/** What a window tells the others that have the same session open. */
type News =
  | { type: 'saved'; visit: VisitDetail }
  | { type: 'handedOver'; words: KeptWords }
  | { type: 'ended' | 'deleted'; visitId: number }

/** The other window may show an earlier version, or a later one. */
const newsSchema: z.ZodType<News> = z.discriminatedUnion('type', [
  z.object({ type: z.literal('saved'), visit: visitDetailSchema }),
  z.object({ type: z.literal('handedOver'), words: keptWordsSchema }),
  z.object({ type: z.enum(['ended', 'deleted']), visitId: z.number() }),
])

let channel: BroadcastChannel | null = null

export function followOtherWindows(onClosed: () => void, signal: AbortSignal) {
  const opened = new BroadcastChannel('halvend:recorded-words')
  opened.addEventListener('message', ({ data }: MessageEvent) => {
    const news = newsSchema.safeParse(data).data
    if (!news) return
    if (news.type === 'deleted') void owedAudioOnDisk.discard(news.visitId)
    const live = getLiveVisitState()
    if (news.type === 'saved') live.takeStored(news.visit)
    else if (news.type === 'handedOver') live.restoreKeptWords(news.words)
    else if (news.visitId === live.visitId) onClosed()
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

/** For a window that may not get to save them. Its notes stay with it: others may have typed newer ones. */
export function handWordsOver(live: LiveVisit = getLiveVisitState()) {
  const { visitId } = live
  if (visitId === null || !isLiveVisitStatus(live.visitStatus) || !hasRecordedMore(live)) return
  const words = { ...unsavedWordsOf(visitId, live), notes: undefined }
  tellOtherWindows({ type: 'handedOver', words })
}
