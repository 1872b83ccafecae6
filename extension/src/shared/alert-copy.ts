import { EXTENSION_ALERT, EXTENSION_INTERRUPTION_CAUSE } from '@/services/browser-extension/constants'
import { formatClockTime } from '@/utils/times/clock-time'
import { lengthInWholeUnits } from '@/utils/times/duration-text'
import { copy } from './copy'
import type { PopupAlert } from './messages'

const MINUTE_MS = 60_000

interface AlertCopy {
  title: string
  body?: string
}

/** An alert in words, for the popup and for the toolbar button's title. */
export function alertCopy(alert: PopupAlert, now = Date.now()): AlertCopy {
  switch (alert.kind) {
    case EXTENSION_ALERT.RECORDING_INTERRUPTED: {
      const cause = alert.cause ?? EXTENSION_INTERRUPTION_CAUSE.NETWORK
      return {
        title: copy(`visits.interruption.reasons.${cause}.signalTitle`),
        body: copy(`visits.interruption.reasons.${cause}.signalBody`),
      }
    }
    case EXTENSION_ALERT.NO_AUDIO:
      return signal('visits.noAudioAlert')
    case EXTENSION_ALERT.TRANSCRIPTION_ERROR:
      return signal('visits.transcriptionUnavailable')
    case EXTENSION_ALERT.SAVE_ERROR:
      return signal('visits.saveFailureLock')
    case EXTENSION_ALERT.SESSION_ENDING_SOON: {
      const lead = timeLeft(alert.at - now)
      return {
        title: copy('visits.sessionLimit.approachingTitle', { lead }),
        body: copy('visits.sessionLimit.approachingBody', { lead }),
      }
    }
    case EXTENSION_ALERT.SESSION_AUTO_CLOSED:
      return {
        title: copy('visits.sessionLimit.reachedTitle'),
        body: copy('visits.sessionLimit.reachedBodyWithoutLimit'),
      }
    case EXTENSION_ALERT.UPCOMING_SESSION:
      return upcomingSession(alert, now)
  }
}

/** The browser reads these out at once; the others wait until the reader pauses. */
const URGENT_ALERTS: readonly string[] = [
  EXTENSION_ALERT.RECORDING_INTERRUPTED,
  EXTENSION_ALERT.NO_AUDIO,
  EXTENSION_ALERT.TRANSCRIPTION_ERROR,
]

export const isUrgentAlert = ({ kind }: PopupAlert) => URGENT_ALERTS.includes(kind)

const signal = (
  text: 'visits.noAudioAlert' | 'visits.transcriptionUnavailable' | 'visits.saveFailureLock',
): AlertCopy => ({ title: copy(`${text}.notificationTitle`), body: copy(`${text}.notificationBody`) })

/** Down to the last minute: an alert that has not ended yet never says "0 minutes". */
function timeLeft(milliseconds: number): string {
  const { count, unit } = lengthInWholeUnits(Math.max(milliseconds, MINUTE_MS) / 1_000)
  return copy(`visits.sessionLimit.unit.${unit}`, { count })
}

/** For what opens by itself: a call's screen may be shared. */
export function unnamedReminderCopy({ at }: PopupAlert, now = Date.now()): AlertCopy {
  const count = Math.round((at - now) / MINUTE_MS)
  const title = count === 1 ? 'reminders.popup.nextSession_one' : 'reminders.popup.nextSession_other'
  return {
    title: count > 0 ? copy(title, { count }) : copy('reminders.popup.nextSessionNow'),
    body: formatClockTime(new Date(at)),
  }
}

function upcomingSession({ at, name }: PopupAlert, now: number): AlertCopy {
  const count = Math.round((at - now) / MINUTE_MS)
  const title = count === 1 ? 'reminders.popup.title_one' : 'reminders.popup.title_other'
  return {
    title: count > 0 ? copy(title, { count }) : copy('reminders.popup.startingNow'),
    body: copy('reminders.popup.subtitle', {
      name: isolated(name?.trim() ? name : copy('reminders.popup.untitled')),
      time: formatClockTime(new Date(at)),
    }),
  }
}

/** A name in a script from right to left must not turn the time after it around. */
const isolated = (name: string) => `\u2068${name}\u2069`
