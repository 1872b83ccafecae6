/*
 * Shows a one-line notice about the Google Calendar connection. The notice's kind picks the texts
 * by key and the button's job: an unreachable calendar is tried again, otherwise the calendar
 * settings open.
 */
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { GoogleCalendarLogoIcon } from '@/components/kit/foundations/own-icons'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { openCalendarSettingsFromWidget } from '../session/session-actions'
import type { CalendarNotice } from './use-widget-calendar-notice'

/**
 * Just the `connect` kind gets a dismiss button; an unreachable notice stays for as long as the
 * caller passes it.
 */
export function CalendarNoticeRow({ notice }: { notice: CalendarNotice }) {
  // Spread onto the button as a whole, so `isLoading` is set for a retry and left undefined when
  // the button opens settings.
  const action =
    notice.kind === 'unreachable'
      ? { isLoading: notice.isRetrying, onClick: notice.retry }
      : { onClick: openCalendarSettingsFromWidget }
  return (
    <div role="status" className="flex items-center gap-1.5 text-xs text-base-foreground-muted">
      <GoogleCalendarLogoIcon className="size-4 shrink-0" />
      <span className="min-w-0 grow truncate">
        {t(`widget.sessions.calendarNotice.${notice.kind}.message`)}
      </span>
      <Button variant="tertiary" size="flush" className="text-xs" {...action}>
        {t(`widget.sessions.calendarNotice.${notice.kind}.action`)}
      </Button>
      {notice.kind === 'connect' && (
        <IconButton
          icon={<Icons.X />}
          size="xs"
          aria-label={t('widget.sessions.calendarNotice.connect.dismiss')}
          onClick={notice.dismiss}
        />
      )}
    </div>
  )
}
