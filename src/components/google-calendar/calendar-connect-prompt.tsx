import { Link } from '@tanstack/react-router'
import { Banner } from '@/components/kit/status/banner'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { useGoogleCalendarConnection } from '@/components/google-calendar/use-google-calendar-connection'

type CalendarConnectPromptProps = {
  title?: string
  description?: string
  placement?: 'inline' | 'floating'
  onDismiss: () => void
}

export function CalendarConnectPrompt({
  title = t('newFeatures.calendarConnection.prompt.title'),
  description = t('newFeatures.calendarConnection.prompt.description'),
  placement = 'inline',
  onDismiss,
}: CalendarConnectPromptProps) {
  const { connect, isConnecting } = useGoogleCalendarConnection()
  return (
    <Banner
      variant="neutral"
      placement={placement}
      icon={Icons.GoogleCalendarLogoIcon}
      title={title}
      description={description}
      actions={
        <>
          <Button variant="tertiary" size="sm" asChild>
            <Link to="/settings/calendar">{t('newFeatures.calendarConnection.prompt.learnMore')}</Link>
          </Button>
          <Button variant="secondary" size="sm" isLoading={isConnecting} onClick={connect}>
            {t('newFeatures.calendarConnection.prompt.connect')}
          </Button>
        </>
      }
      dismiss={{ label: t('newFeatures.calendarConnection.prompt.dismiss'), onDismiss }}
    />
  )
}
