import { z } from 'zod'
import { useMe } from '@/services/users'
import { createKeptStore } from '@/utils/storage/kept-store'

/** The announcement of this release. Everybody who was here before sees it once, on the home page. */
export const NEW_FEATURES_UPDATE = { id: 'aiAssistant' } as const

const seenSchema = z.object({
  seenUpdateId: z.string().nullable(),
  /** Null when the announcement was skipped without being shown. */
  firstSeenAt: z.string().nullable(),
})

type NewFeaturesStore = { seenByUser: Readonly<Record<string, z.infer<typeof seenSchema>>> }

const NOBODY_HAS_SEEN_ANY: NewFeaturesStore = { seenByUser: {} }

export const useNewFeaturesStore = createKeptStore(() => NOBODY_HAS_SEEN_ANY, {
  name: 'new-features-storage',
  kept: { seenByUser: z.record(z.string(), seenSchema) },
  version: 1,
  migrate: () => NOBODY_HAS_SEEN_ANY,
})

export function useShouldShowNewFeatures(isOnHomePage: boolean): boolean {
  const { data: user } = useMe()
  const seenByUser = useNewFeaturesStore((store) => store.seenByUser)
  return isOnHomePage && user !== undefined && seenByUser[user.id]?.seenUpdateId !== NEW_FEATURES_UPDATE.id
}

const recordSeen = (userId: number, firstSeenAt: string | null) =>
  useNewFeaturesStore.setState(({ seenByUser }) => ({
    seenByUser: { ...seenByUser, [userId]: { seenUpdateId: NEW_FEATURES_UPDATE.id, firstSeenAt } },
  }))

export const markNewFeaturesSeen = (userId: number) => recordSeen(userId, new Date().toISOString())

/** For someone who has just been shown around: nothing in the product is new to them. */
export const skipNewFeaturesAnnouncement = (userId: number) => recordSeen(userId, null)
