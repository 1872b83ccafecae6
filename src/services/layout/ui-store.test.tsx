import { expect, test } from 'vitest'
import { useUiStore } from './ui-store'

const flags = () => {
  const { isDesktopSidebarCollapsed, isSidebarViewportCollapsed } = useUiStore.getState()
  const stored: string = localStorage.getItem('ui-storage') ?? ''
  return { isDesktopSidebarCollapsed, isSidebarViewportCollapsed, stored: JSON.parse(stored).state }
}
const kept = (isDesktopSidebarCollapsed: boolean) => ({
  isDesktopSidebarCollapsed,
  hasHiddenMeetingShareInstructions: false,
})

test('a sidebar that folded away by itself comes back at a click, and only clicks are remembered', () => {
  const { setSidebarViewportCollapsed, toggleDesktopSidebar } = useUiStore.getState()
  setSidebarViewportCollapsed(true)
  expect(flags()).toEqual({
    isDesktopSidebarCollapsed: false,
    isSidebarViewportCollapsed: true,
    stored: kept(false),
  })
  toggleDesktopSidebar()
  expect(flags()).toEqual({
    isDesktopSidebarCollapsed: false,
    isSidebarViewportCollapsed: false,
    stored: kept(false),
  })
  toggleDesktopSidebar()
  expect(flags()).toEqual({
    isDesktopSidebarCollapsed: true,
    isSidebarViewportCollapsed: false,
    stored: kept(true),
  })
})
