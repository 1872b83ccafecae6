import type { DeviceSettings, ReminderAppointment, ReminderSync } from '../shared/bridge-records'
import { toPreSessionLeadMs } from '../shared/notification-defaults'
import { getReminderDelayMs } from './reminder-delay'

interface ReminderSchedulerOptions {
  getSettings: () => Pick<DeviceSettings, 'notifications' | 'preSessionLeadMinutes'>
  /** The computer wakes up. */
  onResume: (listener: () => void) => void
  onReminderFire: (appointment: ReminderAppointment) => void
}

const keyOf = ({ source, id }: ReminderAppointment) => `${source}:${id}`

/** Reminds once of each start time, the chosen lead time before it. The main window says what is coming up. */
export class ReminderScheduler {
  readonly #options: ReminderSchedulerOptions
  readonly #timers = new Map<string, NodeJS.Timeout>()
  /** The start that each appointment had when it was reminded of. */
  readonly #remindedStarts = new Map<string, string>()
  #latest: ReminderSync = { appointments: [], hasActiveVisit: false }

  constructor(options: ReminderSchedulerOptions) {
    this.#options = options
    options.onResume(() => this.resync())
  }

  sync(latest: ReminderSync) {
    this.#latest = latest
    const keys = new Set(latest.appointments.map(keyOf))
    for (const key of this.#timers.keys()) if (!keys.has(key)) this.#cancel(key)
    for (const key of this.#remindedStarts.keys()) if (!keys.has(key)) this.#remindedStarts.delete(key)
    for (const appointment of latest.appointments) this.#schedule(appointment)
  }

  /** After a sleep, which holds timers up, and after a change of the lead time. */
  resync() {
    this.sync(this.#latest)
  }

  #cancel(key: string) {
    clearTimeout(this.#timers.get(key))
    this.#timers.delete(key)
  }

  #schedule(appointment: ReminderAppointment) {
    const key = keyOf(appointment)
    this.#cancel(key)
    if (this.#remindedStarts.get(key) === appointment.startDate) return
    const leadMs = toPreSessionLeadMs(this.#options.getSettings().preSessionLeadMinutes)
    const delayMs = getReminderDelayMs(leadMs, Date.now(), Date.parse(appointment.startDate))
    if (delayMs === null) return
    this.#timers.set(
      key,
      setTimeout(() => this.#fire(key), delayMs),
    )
  }

  #fire(key: string) {
    this.#timers.delete(key)
    // Not marked as reminded, so that the reminder still comes when the visit ends before the next one starts.
    if (this.#latest.hasActiveVisit) return
    const appointment = this.#latest.appointments.find((candidate) => keyOf(candidate) === key)
    if (!appointment || !(Date.parse(appointment.startDate) > Date.now())) return
    this.#remindedStarts.set(key, appointment.startDate)
    if (this.#options.getSettings().notifications.preSession.enabled)
      this.#options.onReminderFire(appointment)
  }
}
