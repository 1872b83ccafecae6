import { t } from '@/i18n'
import { useThemeStore } from '@/services/theme'
import { SettingsChoice } from './settings-choice'
import { SettingsRow } from './settings-row'

const THEME_OPTIONS = ['light', 'dark', 'system'] as const

export function AppearanceRow() {
  const { theme, setTheme } = useThemeStore()
  return (
    <SettingsRow title={t('settings.appearance.title')} description={t('settings.appearance.subtitle')}>
      <SettingsChoice
        label={t('settings.appearance.title')}
        value={theme}
        options={THEME_OPTIONS.map((value) => ({
          value,
          text: t(`settings.appearance.options.${value}.title`),
        }))}
        onChange={setTheme}
      />
    </SettingsRow>
  )
}
