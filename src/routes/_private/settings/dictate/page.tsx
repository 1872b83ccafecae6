import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Switch } from '@/components/kit/forms/switch'
import { Icons } from '@/components/kit/foundations/icons'
import { SettingsChoice } from '@/components/settings/settings-choice'
import { SettingsRow } from '@/components/settings/settings-row'
import { SettingsRowsSkeleton } from '@/components/settings/settings-rows-skeleton'
import { SettingsSection } from '@/components/settings/settings-section'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { t } from '@/i18n'
import { useDictateStatus } from '@/services/dictation'
import { PLATFORM } from '@/utils/client-environment'
import type { DictateLanguage } from '@desktop/bridge-records'
import { getDictateHotkeys } from '@desktop/dictate-defaults'
import { LANGUAGE_CODES } from '@desktop/languages'
import { useSettingsPageHeader } from '../-components/settings-page-header'
import { DictionarySection } from './-components/dictionary-section'
import { HotkeyName } from './-components/hotkey-name'

/** Shown while no language is chosen. */
const AUTO_LANGUAGE_VALUE = 'auto'
const LANGUAGES = [AUTO_LANGUAGE_VALUE, ...LANGUAGE_CODES] as const

export function DictateSettingsPage() {
  const { status, update, requestAccessibility } = useDictateStatus()
  const isMobile = useIsMobile()
  useSettingsPageHeader({
    title: t('dictate.settings.title'),
    description: t('dictate.settings.subtitle'),
    hasBack: true,
  })
  if (!status) return <SettingsRowsSkeleton />
  return (
    <div className="grid grid-cols-1 gap-6">
      <SettingsSection>
        <SettingsRow
          controlPlacement="inline"
          title={t('dictate.settings.enabled.title')}
          description={t('dictate.settings.enabled.description')}
        >
          <Switch
            size={isMobile ? 'sm' : undefined}
            aria-label={t('dictate.settings.enabled.title')}
            checked={status.enabled}
            onCheckedChange={(enabled) => update({ enabled })}
          />
        </SettingsRow>
        {!status.accessibilityGranted && (
          <SettingsRow
            title={<Warning>{t('dictate.settings.permission.title')}</Warning>}
            description={t('dictate.settings.permission.description')}
          >
            <Button variant="secondary" size="sm" onClick={requestAccessibility}>
              {t('dictate.settings.permission.action')}
            </Button>
          </SettingsRow>
        )}
        {status.keyboardAvailable ? (
          <SettingsRow
            title={t('dictate.settings.hotkey.title')}
            description={t('dictate.settings.hotkey.description')}
          >
            <SettingsChoice
              label={t('dictate.settings.hotkey.title')}
              value={status.hotkey}
              options={getDictateHotkeys(PLATFORM).map((value) => ({
                value,
                text: <HotkeyName hotkey={value} />,
              }))}
              onChange={(hotkey) => update({ hotkey })}
            />
          </SettingsRow>
        ) : (
          <SettingsRow
            title={<Warning>{t('dictate.settings.unavailable.title')}</Warning>}
            description={t('dictate.settings.unavailable.description')}
          />
        )}
        <LanguageRow language={status.language} onChange={(language) => update({ language })} />
      </SettingsSection>
      <SettingsSection>
        <DictionarySection />
      </SettingsSection>
    </div>
  )
}

type LanguageRowProps = {
  language: DictateLanguage | null
  onChange: (language: DictateLanguage | null) => void
}

const LanguageRow = ({ language, onChange }: LanguageRowProps) => (
  <SettingsRow
    title={t('dictate.settings.language.title')}
    description={t('dictate.settings.language.description')}
    footerContent={
      language === null && (
        <p className="flex gap-2 rounded-lg bg-base-background-muted p-3 text-sm text-base-foreground-muted">
          <Icons.CircleHelp aria-hidden className="mt-0.5 size-4 shrink-0" />
          {t('dictate.settings.language.autoDisclaimer')}
        </p>
      )
    }
  >
    <SettingsChoice
      label={t('dictate.settings.language.title')}
      value={language ?? AUTO_LANGUAGE_VALUE}
      options={LANGUAGES.map((value) => ({
        value,
        text: t(`dictate.settings.language.options.${value}`),
      }))}
      onChange={(chosen) => onChange(chosen === AUTO_LANGUAGE_VALUE ? null : chosen)}
    />
  </SettingsRow>
)

const Warning = ({ children }: { children: ReactNode }) => (
  <>
    <Icons.TriangleAlert aria-hidden className="size-4 text-danger-foreground-subtle" />
    {children}
  </>
)
