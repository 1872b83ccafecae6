export { syncTheme } from './sync-theme'
export { useThemeStore } from './theme-store'
