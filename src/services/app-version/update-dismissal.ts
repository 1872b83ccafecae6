import { z } from 'zod'
import { createKeptStore } from '@/utils/storage/kept-store'

/** The desktop version whose update offer was waved away, so that it stays away until the next version. */
const useAppUpdateStore = createKeptStore<{ dismissedVersion: string | null }>(
  () => ({ dismissedVersion: null }),
  {
    name: 'app-update-storage',
    kept: { dismissedVersion: z.string().nullable() },
    version: 1,
    migrate: () => ({ dismissedVersion: null }),
  },
)

export const useDismissedUpdateVersion = () => useAppUpdateStore((state) => state.dismissedVersion)

export const dismissUpdateVersion = (dismissedVersion: string) =>
  useAppUpdateStore.setState({ dismissedVersion })
