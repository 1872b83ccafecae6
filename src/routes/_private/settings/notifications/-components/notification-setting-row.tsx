import type { ReactNode } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Switch } from '@/components/kit/forms/switch'
import { Icons } from '@/components/kit/foundations/icons'
import { SettingsRow } from '@/components/settings/settings-row'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { t } from '@/i18n'

type NotificationSettingRowProps = {
  title: string
  description: string
  enabled: boolean
  sound: boolean
  onEnabledChange: (isEnabled: boolean) => void
  onSoundChange: (hasSound: boolean) => void
  leadingControl?: ReactNode
}

export function NotificationSettingRow({
  title,
  description,
  enabled,
  sound,
  onEnabledChange,
  onSoundChange,
  leadingControl,
}: NotificationSettingRowProps) {
  const isMobile = useIsMobile()
  return (
    <SettingsRow
      controlPlacement={leadingControl ? 'responsive' : 'inline'}
      title={title}
      description={description}
    >
      {leadingControl && <div className="max-md:grow">{leadingControl}</div>}
      <IconButton
        size={isMobile ? 'sm' : undefined}
        icon={sound ? <Icons.Volume2 /> : <Icons.VolumeX />}
        aria-pressed={sound}
        aria-label={t('settings.notifications.soundAriaLabel', { title })}
        disabled={!enabled}
        onClick={() => onSoundChange(!sound)}
      />
      <Switch
        size={isMobile ? 'sm' : undefined}
        aria-label={t('settings.notifications.enabledAriaLabel', { title })}
        checked={enabled}
        onCheckedChange={onEnabledChange}
      />
    </SettingsRow>
  )
}
