import { join } from 'node:path'
import { app } from 'electron'
import { createSettingsFile } from './settings-file'

export const {
  getSettings,
  setLaunchOnStartup,
  setNotificationPref,
  setPendingUpdateVersion,
  setPreSessionLeadMinutes,
  setThemePreference,
  updateDictateSettings,
} = createSettingsFile(() => join(app.getPath('userData'), 'settings.json'), process.platform)
