import { create } from 'zustand'
import { persist } from 'zustand/middleware'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import type { ThemePreference } from '@desktop/bridge-records'

type ThemeStore = {
  theme: ThemePreference
  setTheme: (theme: ThemePreference) => void
}

/**
 * The clinician's choice and nothing else. Each change of the store is written to the device, and the desktop
 * application's small windows still hold the choice of when they were opened.
 */
export const useThemeStore = create<ThemeStore>()(
  persist(
    (set) => ({
      // The first start of the desktop application must not force the whole shell to light.
      theme: IS_DESKTOP_APP ? 'system' : 'light',
      setTheme: (theme) => set({ theme }),
    }),
    { name: 'theme-storage' },
  ),
)
