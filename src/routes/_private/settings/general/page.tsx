import { AppearanceRow } from '@/components/settings/appearance-row'
import { SettingsSection } from '@/components/settings/settings-section'
import { t } from '@/i18n'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { useSettingsPageHeader } from '../-components/settings-page-header'
import { AppUpdateRow } from './-components/app-update-row'
import { BrowserExtensionRow } from './-components/browser-extension-row'
import { LaunchOnStartupRow } from './-components/launch-on-startup-row'

export function GeneralSettingsPage() {
  useSettingsPageHeader({
    title: t('settings.general.title'),
    description: t('settings.general.subtitle'),
    hasBack: true,
  })
  return (
    <SettingsSection>
      <AppearanceRow />
      {IS_DESKTOP_APP ? (
        <>
          <LaunchOnStartupRow />
          <AppUpdateRow />
        </>
      ) : (
        <BrowserExtensionRow />
      )}
    </SettingsSection>
  )
}
