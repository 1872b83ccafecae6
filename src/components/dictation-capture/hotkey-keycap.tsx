import { PLATFORM } from '@/utils/client-environment'
import type { DictateHotkey } from '@desktop/bridge-records'

const MAC_SIGNS: Record<DictateHotkey, string> = {
  altRight: '⌥',
  ctrlRight: '⌃',
  shiftRight: '⇧',
  metaRight: '⌘',
}

const KEY_WORDS: Record<DictateHotkey, string> = {
  altRight: 'Alt',
  ctrlRight: 'Ctrl',
  shiftRight: 'Shift',
  metaRight: 'Win',
}

/** A key as it looks on the keyboard. */
export const HotkeyKeycap = ({ hotkey }: { hotkey: DictateHotkey }) => (
  <kbd
    aria-hidden
    className="min-w-7 rounded-sm border border-base-border bg-base-background-muted px-1.5 text-center text-xs font-medium"
  >
    {(PLATFORM === 'darwin' ? MAC_SIGNS : KEY_WORDS)[hotkey]}
  </kbd>
)
