import { z } from 'zod'
import { createKeptStore } from '@/utils/storage/kept-store'

type UiStore = {
  /** What the user chose; the two flags below fold the sidebar away without touching that choice. */
  isDesktopSidebarCollapsed: boolean
  isSidebarViewportCollapsed: boolean
  isSidebarPatientChatCollapsed: boolean
  isMobileSidebarOpen: boolean
  hasHiddenMeetingShareInstructions: boolean
  toggleDesktopSidebar: () => void
  toggleMobileSidebar: () => void
  setSidebarViewportCollapsed: (isSidebarViewportCollapsed: boolean) => void
  setSidebarPatientChatCollapsed: (isSidebarPatientChatCollapsed: boolean) => void
  setMobileSidebarOpen: (isMobileSidebarOpen: boolean) => void
  setHasHiddenMeetingShareInstructions: (hasHiddenMeetingShareInstructions: boolean) => void
}

const isSidebarCollapsed = (state: UiStore) =>
  state.isDesktopSidebarCollapsed || state.isSidebarViewportCollapsed || state.isSidebarPatientChatCollapsed

/** Known before anything is drawn: else the sidebar would stand open at each load, and fold with the whole page. */
const narrow = globalThis.matchMedia?.(
  `(width < ${getComputedStyle(document.documentElement).getPropertyValue('--breakpoint-lg')})`,
)

/** Which parts of the signed-in frame are folded away or open. */
export const useUiStore = createKeptStore<UiStore>(
  (set) => ({
    isDesktopSidebarCollapsed: false,
    isSidebarViewportCollapsed: narrow?.matches ?? false,
    isSidebarPatientChatCollapsed: false,
    isMobileSidebarOpen: false,
    hasHiddenMeetingShareInstructions: false,
    toggleDesktopSidebar: () =>
      set((state) => ({
        isDesktopSidebarCollapsed: !isSidebarCollapsed(state),
        isSidebarViewportCollapsed: false,
        isSidebarPatientChatCollapsed: false,
      })),
    toggleMobileSidebar: () =>
      set(({ isMobileSidebarOpen }) => ({ isMobileSidebarOpen: !isMobileSidebarOpen })),
    setSidebarViewportCollapsed: (isSidebarViewportCollapsed) => set({ isSidebarViewportCollapsed }),
    setSidebarPatientChatCollapsed: (isSidebarPatientChatCollapsed) => set({ isSidebarPatientChatCollapsed }),
    setMobileSidebarOpen: (isMobileSidebarOpen) => set({ isMobileSidebarOpen }),
    setHasHiddenMeetingShareInstructions: (hasHiddenMeetingShareInstructions) =>
      set({ hasHiddenMeetingShareInstructions }),
  }),
  {
    name: 'ui-storage',
    kept: { isDesktopSidebarCollapsed: z.boolean(), hasHiddenMeetingShareInstructions: z.boolean() },
  },
)

narrow?.addEventListener('change', ({ matches }) =>
  useUiStore.getState().setSidebarViewportCollapsed(matches),
)

export const useIsSidebarCollapsed = () => useUiStore(isSidebarCollapsed)
export const useIsMobileSidebarOpen = () => useUiStore((state) => state.isMobileSidebarOpen)

/** For links and buttons in the drawer: whoever follows one wants to see the page. */
export const closeMobileSidebar = () => useUiStore.getState().setMobileSidebarOpen(false)
