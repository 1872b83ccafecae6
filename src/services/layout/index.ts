export { useActiveStreamsStore } from './active-streams'
export { useAssistantPanelStore } from './assistant-panel'
export { useChatRailStore } from './chat-rail'
export { closeMobileSidebar, useIsMobileSidebarOpen, useIsSidebarCollapsed, useUiStore } from './ui-store'
