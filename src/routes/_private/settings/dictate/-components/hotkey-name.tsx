import { HotkeyKeycap } from '@/components/dictation-capture/hotkey-keycap'
import { t } from '@/i18n'
import { PLATFORM } from '@/utils/client-environment'
import type { DictateHotkey } from '@desktop/bridge-records'

/** A key as it looks on the keyboard, and its name. */
export const HotkeyName = ({ hotkey }: { hotkey: DictateHotkey }) => (
  <span className="flex items-center gap-2">
    <HotkeyKeycap hotkey={hotkey} />
    {nameOf(hotkey)}
  </span>
)

function nameOf(hotkey: DictateHotkey) {
  if (PLATFORM !== 'darwin') return t(`dictate.settings.hotkey.options.windows.${hotkey}`)
  // MacBooks have no right Control, and no settings offer it there.
  return hotkey === 'ctrlRight' ? '' : t(`dictate.settings.hotkey.options.mac.${hotkey}`)
}
