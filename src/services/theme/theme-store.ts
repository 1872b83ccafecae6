import { create } from 'zustand'
import { persist } from 'zustand/middleware'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import type { ThemePreference } from '@desktop/bridge-records'

type ThemeStore = {
  theme: ThemePreference
  /** What the page shows now. */
  isDark: boolean
  setTheme: (theme: ThemePreference) => void
  setIsDark: (isDark: boolean) => void
}

export const useThemeStore = create<ThemeStore>()(
  persist(
    (set) => ({
      // The first start of the desktop application must not force the whole shell to light.
      theme: IS_DESKTOP_APP ? 'system' : 'light',
      isDark: false,
      setTheme: (theme) => set({ theme }),
      setIsDark: (isDark) => set({ isDark }),
    }),
    { name: 'theme-storage', partialize: ({ theme }) => ({ theme }) },
  ),
)
