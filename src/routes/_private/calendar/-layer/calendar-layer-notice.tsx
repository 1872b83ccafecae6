import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { t } from '@/i18n'
import type { GoogleCalendarLayer } from './use-google-calendar-layer'

/** Says why events are missing, where something can be done about it. */
export function CalendarLayerNotice({ layer }: { layer: GoogleCalendarLayer }) {
  if (layer.status === 'failed') {
    return (
      <Banner
        variant="neutral"
        icon={Icons.TriangleAlert}
        title={t('visits.calendar.notice.failedTitle')}
        description={t('visits.calendar.notice.failedDescription')}
        actions={
          <Button
            variant="secondary"
            size="sm"
            PrefixIcon={<Icons.RefreshCw />}
            isLoading={layer.isRefreshing}
            onClick={layer.refresh}
          >
            {t('visits.calendar.notice.retry')}
          </Button>
        }
      />
    )
  }
  if (layer.status !== 'needsReconnect') return null
  return (
    <Banner
      variant="error"
      icon={Icons.CalendarX2}
      title={t('visits.calendar.notice.reconnectTitle')}
      description={
        layer.accountEmail
          ? t('visits.calendar.notice.reconnectDescription', { account: layer.accountEmail })
          : t('visits.calendar.notice.reconnectDescriptionUnknownAccount')
      }
      actions={
        <Button size="sm" asChild>
          <Link to="/settings/calendar">{t('visits.calendar.notice.reconnect')}</Link>
        </Button>
      }
    />
  )
}
