import type { SystemSettingsPane } from '../shared/bridge-records'

const PRIVACY = 'x-apple.systempreferences:com.apple.preference.security?Privacy_'

const SETTINGS_PANES: Record<SystemSettingsPane, string> = {
  accessibility: `${PRIVACY}Accessibility`,
  microphone: `${PRIVACY}Microphone`,
  sound: 'x-apple.systempreferences:com.apple.Sound-Settings.extension',
  // What allows the computer's sound alone stands at the end of this pane.
  systemAudio: `${PRIVACY}ScreenCapture`,
}

export const isSettingsPane = (value: unknown): value is SystemSettingsPane =>
  typeof value === 'string' && Object.hasOwn(SETTINGS_PANES, value)

/** Help with a silent microphone leads to the sound settings on Windows, too. */
export const paneAddress = (pane: SystemSettingsPane, platform: string) =>
  pane === 'sound' && platform === 'win32' ? 'ms-settings:sound' : SETTINGS_PANES[pane]
