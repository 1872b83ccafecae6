import { addDays, format, isSameDay } from 'date-fns'
import { DATE_LOCALE, t } from '@/i18n'
import { minutesUntil } from '@/i18n/dates'
import { APPOINTMENT_STATE, getAppointmentStart, type HomeAppointment } from './home-appointment'

const MINUTES_LABEL_LIMIT = 60

/** When the next session is, in words; null while one goes on that nobody started here. */
export function getNextSessionLabel(appointment: HomeAppointment, now: Date): string | null {
  switch (appointment.state) {
    case APPOINTMENT_STATE.inProgress:
      return t('home.next.inProgress')
    case APPOINTMENT_STATE.recordedByWindow:
      return t('visits.recordingElsewhere.window')
    case APPOINTMENT_STATE.recordedByDevice:
      return t('visits.recordingElsewhere.device')
    case APPOINTMENT_STATE.paused:
      return t('home.next.paused')
    case APPOINTMENT_STATE.ongoing:
      return null
    case APPOINTMENT_STATE.late:
    case APPOINTMENT_STATE.imminent:
    case APPOINTMENT_STATE.future:
      return labelByTime(new Date(getAppointmentStart(appointment)), now)
  }
}

function labelByTime(start: Date, now: Date) {
  const minutes = minutesUntil(start, now)
  if (minutes <= 0) return t('reminders.popup.startingNow')
  if (minutes < MINUTES_LABEL_LIMIT) return t('reminders.popup.title', { count: minutes })
  if (isSameDay(start, now)) return t('home.next.inHours', { count: Math.round(minutes / 60) })
  if (isSameDay(start, addDays(now, 1))) return t('home.next.tomorrow')
  return format(start, 'EEEE', { locale: DATE_LOCALE })
}
