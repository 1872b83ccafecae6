import { create } from 'zustand'
import { readLocal, writeLocal } from '@/utils/storage/local-storage'

const RAIL_KEY = 'chat-rail-collapsed'
const WORKSPACE_PANEL_KEY = 'chat-workspace-panel-collapsed'

const readFlag = (key: string) => readLocal(key) === 'true'

function writeFlag(key: string, value: boolean) {
  writeLocal(key, String(value))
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
