import { desktopBridge } from '@/config/environment/desktop-bridge'
import { IS_DESKTOP_APP, isWidgetWindow } from '@/utils/client-environment'
import { useThemeStore } from './theme-store'

const systemDark = () => window.matchMedia('(prefers-color-scheme: dark)')

function shouldBeDark() {
  if (isWidgetWindow()) return false
  const { theme } = useThemeStore.getState()
  // The shell gives its pages the chosen theme as if it were the system's.
  if (IS_DESKTOP_APP || theme === 'system') return systemDark().matches
  return theme === 'dark'
}

const applyTheme = () => document.documentElement.classList.toggle('dark', shouldBeDark())

const tellShell = () => desktopBridge()?.setNativeTheme?.(useThemeStore.getState().theme)

/** Shows the chosen theme, and follows the user and the system from now on. */
export function syncTheme() {
  applyTheme()
  useThemeStore.subscribe(({ theme }, previous) => {
    if (theme === previous.theme) return
    tellShell()
    applyTheme()
  })
  systemDark().addEventListener('change', applyTheme)
  tellShell()
}
