import type { DictateActivity, DictateHotkey, DictateSettings } from './bridge-records'

export const DICTATE_STATE = {
  IDLE: 'idle',
  LISTENING: 'listening',
  TRANSCRIBING: 'transcribing',
  DONE: 'done',
  CANCELLED: 'cancelled',
  BLOCKED: 'blocked',
  ERROR: 'error',
} as const satisfies Record<string, DictateActivity['state']>

export const IDLE_DICTATE_ACTIVITY: DictateActivity = {
  state: DICTATE_STATE.IDLE,
  latched: false,
  blockedReason: null,
}

/** MacBooks have no right Control. */
const MAC_DICTATE_HOTKEYS: readonly DictateHotkey[] = ['altRight', 'shiftRight', 'metaRight']
const WINDOWS_DICTATE_HOTKEYS: readonly DictateHotkey[] = ['altRight', 'ctrlRight', 'shiftRight', 'metaRight']

/** In the order in which the settings offer them. */
export const getDictateHotkeys = (platform: string | undefined) =>
  platform === 'darwin' ? MAC_DICTATE_HOTKEYS : WINDOWS_DICTATE_HOTKEYS

/** On many Windows keyboards the right Alt key types further characters. */
const getDefaultDictateHotkey = (platform: string): DictateHotkey =>
  platform === 'darwin' ? 'altRight' : 'ctrlRight'

export const isDictateHotkey = (value: unknown, platform: string): value is DictateHotkey =>
  getDictateHotkeys(platform).some((hotkey) => hotkey === value)

export const buildDefaultDictateSettings = (platform: string): DictateSettings => ({
  enabled: true,
  hotkey: getDefaultDictateHotkey(platform),
  language: null,
})
