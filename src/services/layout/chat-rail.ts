import { create } from 'zustand'

const RAIL_KEY = 'chat-rail-collapsed'
const WORKSPACE_PANEL_KEY = 'chat-workspace-panel-collapsed'

function readFlag(key: string): boolean {
  try {
    return localStorage.getItem(key) === 'true'
  } catch {
    return false
  }
}

function writeFlag(key: string, value: boolean) {
  try {
    localStorage.setItem(key, String(value))
  } catch {
    // The rail still folds; it only comes back unfolded after a reload.
  }
  return value
}

type ChatRailStore = {
  isCollapsed: boolean
  isWorkspacePanelCollapsed: boolean
  toggle: () => void
  toggleWorkspacePanel: () => void
}

/** Which of the chat's side columns are folded away, on this device. */
export const useChatRailStore = create<ChatRailStore>((set) => ({
  isCollapsed: readFlag(RAIL_KEY),
  isWorkspacePanelCollapsed: readFlag(WORKSPACE_PANEL_KEY),
  toggle: () => set(({ isCollapsed }) => ({ isCollapsed: writeFlag(RAIL_KEY, !isCollapsed) })),
  toggleWorkspacePanel: () =>
    set(({ isWorkspacePanelCollapsed }) => ({
      isWorkspacePanelCollapsed: writeFlag(WORKSPACE_PANEL_KEY, !isWorkspacePanelCollapsed),
    })),
}))
