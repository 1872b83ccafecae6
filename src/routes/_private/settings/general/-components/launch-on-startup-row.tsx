import { useEffect, useState } from 'react'
import { Switch } from '@/components/kit/forms/switch'
import { SettingsRow } from '@/components/settings/settings-row'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { t } from '@/i18n'

/** On until the shell says otherwise. */
function useLaunchOnStartup() {
  const [launchOnStartup, setLaunchOnStartup] = useState(true)
  useEffect(() => {
    void desktopBridge()
      ?.getSettings()
      .then((settings) => setLaunchOnStartup(settings.launchOnStartup))
      .catch(() => {})
  }, [])
  return {
    launchOnStartup,
    update: (isOn: boolean) => {
      setLaunchOnStartup(isOn)
      void desktopBridge()
        ?.setLaunchOnStartup(isOn)
        .catch(() => {})
    },
  }
}

export function LaunchOnStartupRow() {
  const { launchOnStartup, update } = useLaunchOnStartup()
  const isMobile = useIsMobile()
  const title = t('settings.general.launchOnStartup.title')
  return (
    <SettingsRow
      controlPlacement="inline"
      title={title}
      description={t('settings.general.launchOnStartup.description')}
    >
      <Switch
        aria-label={title}
        size={isMobile ? 'sm' : undefined}
        checked={launchOnStartup}
        onCheckedChange={update}
      />
    </SettingsRow>
  )
}
