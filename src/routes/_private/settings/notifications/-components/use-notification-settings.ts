import { useEffect, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import {
  hasNotificationPreference,
  savePreSessionLeadMinutes,
  setNotificationPreference,
  useNotificationPreferences,
  usePreSessionLeadMinutes,
} from '@/services/notifications'
import type {
  DeviceSettings,
  NotificationPreference,
  PreSessionLeadMinutes,
  ToggleableNotification,
} from '@desktop/bridge-records'

const ON: NotificationPreference = { enabled: true, sound: true }

type ShownSettings = Pick<DeviceSettings, 'notifications' | 'preSessionLeadMinutes'>

const DEFAULTS: ShownSettings = {
  notifications: { preSession: ON, meetingDetected: ON, sessionEndingSoon: ON, sessionAutoClosed: ON },
  preSessionLeadMinutes: 1,
}

interface NotificationSettings extends ShownSettings {
  updatePref: (type: ToggleableNotification, field: keyof NotificationPreference, value: boolean) => void
  updatePreSessionLeadMinutes: (minutes: PreSessionLeadMinutes) => void
}

/** The settings are kept in the shell's file; without a shell, in the browser. */
export function useNotificationSettings(): NotificationSettings {
  const ofShell = useShellSettings()
  const notifications = { ...DEFAULTS.notifications, ...useNotificationPreferences() }
  const preSessionLeadMinutes = usePreSessionLeadMinutes()
  if (desktopBridge()) return ofShell
  return {
    notifications,
    preSessionLeadMinutes,
    updatePref(type, field, value) {
      if (hasNotificationPreference(type)) setNotificationPreference(type, field, value)
    },
    updatePreSessionLeadMinutes: savePreSessionLeadMinutes,
  }
}

/** What is chosen shows at once; the shell writes it down in its own time. */
function useShellSettings(): NotificationSettings {
  const [settings, setSettings] = useState(DEFAULTS)
  useEffect(() => {
    void desktopBridge()
      ?.getSettings()
      .then(setSettings)
      .catch(() => {})
  }, [])
  return {
    ...settings,
    updatePref(type, field, value) {
      const changed = { ...settings.notifications[type], [field]: value }
      setSettings({ ...settings, notifications: { ...settings.notifications, [type]: changed } })
      void desktopBridge()
        ?.setNotificationPref(type, field, value)
        .catch(() => {})
    },
    updatePreSessionLeadMinutes(minutes) {
      setSettings({ ...settings, preSessionLeadMinutes: minutes })
      void desktopBridge()
        ?.setPreSessionLeadMinutes(minutes)
        .catch(() => {})
    },
  }
}
