import { z } from 'zod'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { createKeptStore } from '@/utils/storage/kept-store'
import type { ThemePreference } from '@desktop/bridge-records'

type ThemeStore = {
  theme: ThemePreference
  setTheme: (theme: ThemePreference) => void
}

export const useThemeStore = createKeptStore<ThemeStore>(
  (set) => ({
    // The first start of the desktop application must not force the whole shell to light.
    theme: IS_DESKTOP_APP ? 'system' : 'light',
    setTheme: (theme) => set({ theme }),
  }),
  { name: 'theme-storage', kept: { theme: z.enum(['system', 'light', 'dark']) } },
)
