import type { DetectedMeetingApp, PreSessionReminder, SessionOccasion } from '@desktop/bridge-records'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT, meetingAppProperties } from '@/config/analytics/events'
import type { Translate } from '@/i18n'
import { minutesUntil } from '@/i18n/dates'
import { formatClockTime } from '@/utils/times/clock-time'

// What reminder and call cards share, whether the page draws them or the desktop's overlay window.

export function buildReminderPopupText(
  t: Translate,
  { name, startDate }: { name: string | null; startDate: string },
  now: Date,
) {
  const start = new Date(startDate)
  const minutes = minutesUntil(start, now)
  return {
    title: minutes > 0 ? t('reminders.popup.title', { count: minutes }) : t('reminders.popup.startingNow'),
    subtitle: t('reminders.popup.subtitle', {
      name: name || t('reminders.popup.untitled'),
      time: formatClockTime(start),
    }),
  }
}

export function toReminderStartRequest(reminder: PreSessionReminder): SessionOccasion {
  if (reminder.source === 'visit') return { visitId: reminder.visitId }
  const { externalCalendarId, externalEventId, name, startDate, duration, meetUrl, attendeeCount } = reminder
  return {
    event: { externalCalendarId, externalEventId, name, startDate, duration, meetUrl, attendeeCount },
  }
}

export type MeetingDetectedAction = 'shown' | 'dismissed' | 'expired' | 'started_recording'

/** `scheduledVisitId`: of the scheduled visit that the clinician chose to start for the meeting. */
export function trackMeetingDetected(
  app: DetectedMeetingApp,
  action: MeetingDetectedAction,
  scheduledVisitId?: number,
) {
  track(ANALYTICS_EVENT.MEETING_DETECTED, {
    action,
    ...meetingAppProperties(app),
    from_scheduled_visit: scheduledVisitId !== undefined,
    ...(scheduledVisitId !== undefined && { visit_id: scheduledVisitId }),
  })
}
