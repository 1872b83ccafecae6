import { hasCoarsePointer } from '@/utils/client-environment'
import { focusAfter } from '@/utils/focus-and-presses/focus-after'

const PANEL = '[data-shell-assistant-panel]'

/** Whoever presses "New chat" goes on writing. On a phone the keyboard would hide half of the panel. */
export const writeInPanel = (startChat: () => void) =>
  focusAfter(startChat, hasCoarsePointer() ? PANEL : `${PANEL} [role=textbox]`)
