import { queryOptions, useQuery } from '@tanstack/react-query'
import { z } from 'zod'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { env } from '@/config/environment/env'
import { queryClient } from '@/config/queries/query-client'
import { createQueryKeys } from '@/config/queries/query-keys'
import { useMe } from '@/services/users'
import { createKeptStore } from '@/utils/storage/kept-store'

const WHATS_NEW_URL = `${env.PRODUCT_SITE_URL}/whats-new`
const WHATS_NEW_FEED_URL = `${WHATS_NEW_URL}.json`
const WHATS_NEW_REFRESH_MS = 6 * 60 * 60_000

/** The day of the newest entry of the product site's change log. */
const feedSchema = z.object({ latest: z.iso.date().nullable() })

async function fetchFeed(signal: AbortSignal) {
  const answer = await fetch(WHATS_NEW_FEED_URL, { credentials: 'omit', signal })
  if (!answer.ok) throw new Error(`What's new feed responded ${answer.status}`)
  return feedSchema.parse(await answer.json())
}

const whatsNewQueries = {
  feed: queryOptions({
    queryKey: createQueryKeys('whats-new', { feed: null }).feed,
    queryFn: ({ signal }) => fetchFeed(signal),
    staleTime: WHATS_NEW_REFRESH_MS,
    retry: 2,
  }),
}

const useWhatsNewFeed = () => useQuery({ ...whatsNewQueries.feed, refetchInterval: WHATS_NEW_REFRESH_MS })

type WhatsNewStore = {
  /** For each user the newest day whose entries they have opened. */
  seenByUser: Readonly<Record<string, string>>
}

const useWhatsNewStore = createKeptStore((): WhatsNewStore => ({ seenByUser: {} }), {
  name: 'whats-new-storage',
  kept: { seenByUser: z.record(z.string(), z.string()) },
  version: 1,
})

const recordSeen = (userId: number, latest: string | null) => {
  if (latest === null) return
  useWhatsNewStore.setState(({ seenByUser }) => ({ seenByUser: { ...seenByUser, [userId]: latest } }))
}

/** The link to the change log: `open` goes on its click, and puts the dot out. */
export function useWhatsNew() {
  const { data: user } = useMe()
  const { data: feed } = useWhatsNewFeed()
  const seenDay = useWhatsNewStore(({ seenByUser }) => user && seenByUser[user.id])

  const open = (click?: { preventDefault: () => void }) => {
    if (user) void noteOpened(user.id)
    const shell = desktopBridge()
    if (!shell) return
    click?.preventDefault()
    void shell.openExternalUrl(WHATS_NEW_URL)
  }
  const latest = feed?.latest ?? null
  const hasUnseen = user !== undefined && latest !== null && (seenDay === undefined || latest > seenDay)
  return { url: WHATS_NEW_URL, hasUnseen, open }
}

/** Waits for the feed when the link is opened before it has arrived. */
async function noteOpened(userId: number) {
  const feed = await queryClient.ensureQueryData(whatsNewQueries.feed).catch(() => null)
  recordSeen(userId, feed?.latest ?? null)
}
