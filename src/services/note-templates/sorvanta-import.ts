import { z } from 'zod'
import { useStore } from 'zustand'
import { useMe } from '@/services/users'
import { createKeptStore } from '@/utils/storage/kept-store'

/** Who has seen that modes of the sibling product can become templates, by user id. */
type SorvantaImportStore = {
  templatesVisitedBy: number[]
  sorvantaImportOpenedBy: number[]
  markTemplatesVisited: (userId: number) => void
  markSorvantaImportOpened: (userId: number) => void
}

const withUser = (userIds: number[], userId: number) =>
  userIds.includes(userId) ? userIds : [...userIds, userId]

export const sorvantaImportStore = createKeptStore<SorvantaImportStore>(
  (set) => ({
    templatesVisitedBy: [],
    sorvantaImportOpenedBy: [],
    markTemplatesVisited: (userId) =>
      set(({ templatesVisitedBy }) => ({ templatesVisitedBy: withUser(templatesVisitedBy, userId) })),
    markSorvantaImportOpened: (userId) =>
      set(({ sorvantaImportOpenedBy }) => ({
        sorvantaImportOpenedBy: withUser(sorvantaImportOpenedBy, userId),
      })),
  }),
  {
    name: 'sorvanta-import-storage',
    kept: { templatesVisitedBy: z.array(z.number()), sorvantaImportOpenedBy: z.array(z.number()) },
  },
)

/** Whether "New" stands beside the templates, and beside the import in their menu. */
export function useSorvantaImportBadges() {
  const { data: user } = useMe()
  const seen = useStore(sorvantaImportStore)
  const isNew = (seenBy: number[]) => Boolean(user?.hasSorvantaAccount) && !seenBy.includes(user?.id ?? 0)
  return {
    isTemplatesBadgeVisible: isNew(seen.templatesVisitedBy),
    isImportBadgeVisible: isNew(seen.sorvantaImportOpenedBy),
    markTemplatesVisited: () => user && seen.markTemplatesVisited(user.id),
    markSorvantaImportOpened: () => user && seen.markSorvantaImportOpened(user.id),
  }
}
