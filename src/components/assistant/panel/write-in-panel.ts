import { hasCoarsePointer } from '@/utils/client-environment'
import { focusAfter } from '@/utils/focus-and-presses/focus-after'

const PANEL = '[data-shell-assistant-panel]'

/**
 * Whoever opens the panel or presses "New chat" goes on writing, once the field has loaded. On a phone the keyboard would
 * hide half of the panel.
 */
export const writeInPanel = (startChat: () => void) =>
  focusAfter(
    startChat,
    hasCoarsePointer() ? PANEL : `${PANEL} [role=textbox], ${PANEL}:not(:has([role=textbox]))`,
  )
