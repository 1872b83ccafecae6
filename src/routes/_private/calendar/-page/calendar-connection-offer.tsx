import { Link } from '@tanstack/react-router'
import { CalendarConnectPrompt } from '@/components/google-calendar/calendar-connect-prompt'
import { Button } from '@/components/kit/actions/button'
import { useShowRecordingIndicator } from '@/components/live-session/recording-indicator'
import { t } from '@/i18n'
import { getCalendarBannerSkippedKey } from '@/services/google-calendar'
import { useUserLocalFlag } from '@/services/users'

/** Floats over the calendar until it is dismissed, and makes way for a session that runs. */
export function CalendarConnectionOffer() {
  const dismissal = useUserLocalFlag(getCalendarBannerSkippedKey)
  const isSessionOpen = useShowRecordingIndicator()
  if (!dismissal.isReady || dismissal.isSet || isSessionOpen) return null
  return <CalendarConnectPrompt placement="floating" onDismiss={dismissal.set} />
}

export const CalendarToolbarConnectLink = () => (
  <Button variant="tertiary" size="inline" asChild>
    <Link to="/settings/calendar">{t('newFeatures.calendarConnection.prompt.connect')}</Link>
  </Button>
)
