import { t } from '@/i18n'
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

/** A key as it looks on the keyboard, and its name. */
export const HotkeyName = ({ hotkey }: { hotkey: DictateHotkey }) => (
  <>
    <kbd
      aria-hidden
      className="rounded border border-base-border bg-base-background-muted px-1.5 text-xs font-medium"
    >
      {(PLATFORM === 'darwin' ? MAC_SIGNS : KEY_WORDS)[hotkey]}
    </kbd>
    {nameOf(hotkey)}
  </>
)

function nameOf(hotkey: DictateHotkey) {
  if (PLATFORM !== 'darwin') return t(`dictate.settings.hotkey.options.windows.${hotkey}`)
  // MacBooks have no right Control, and no settings offer it there.
  return hotkey === 'ctrlRight' ? '' : t(`dictate.settings.hotkey.options.mac.${hotkey}`)
}
