import { z } from 'zod'
import type { Module } from '../core/server/module.ts'
import { refuse } from '../core/server/refusal.ts'
import { type Appointment, appointmentsOf, reminderOf, reminderPayload } from '../core/practice/reminders.ts'

type StoredSubscription = {
  /** The endpoint that the browser's push service gave. */
  id: string
  user_id: number
  session_id: string
  keys: unknown
  content_encoding: string
  pre_session_enabled: boolean
}

declare module '../core/world/world.ts' {
  interface Collections {
    push_subscriptions: StoredSubscription
  }
}

const LOOK_AGAIN_MS = 60_000
const AHEAD_MS = 300_000

const SUBSCRIPTION = z.object({
  endpoint: z.url(),
  keys: z.record(z.string(), z.string()),
  content_encoding: z.enum(['aes128gcm', 'aesgcm']),
  pre_session_enabled: z.boolean(),
})

const WANTED = z.object({ visit_id: z.int().optional(), event_id: z.string().optional() })

/** Reminders to browsers. Nothing leaves the machine: what would be pushed stands in the log. */
export const push: Module = ({ api, world }) => {
  const subscriptions = world.collection('push_subscriptions')
  const reminders = world.collection('reminders')
  let stopLooking = () => {}

  api.post('push/subscriptions', (call) => {
    const { endpoint, ...subscription } = call.read(SUBSCRIPTION)
    subscriptions.put({
      id: endpoint,
      user_id: call.user.id,
      session_id: call.session?.id ?? '',
      ...subscription,
    })
    stopLooking()
    look()
  })

  api.delete('push/subscriptions', (call) => {
    const { endpoint } = call.read(z.object({ endpoint: z.string() }))
    if (subscriptions.get(endpoint)?.user_id === call.user.id) subscriptions.remove(endpoint)
  })

  api.unguarded.post('push/appointments/:secret/dismissal', (call) => {
    const reminder = reminders.find(({ secret }) => secret === call.text('secret')) ?? refuse('not_found')
    reminder.is_dismissed = true
  })

  // `{"push": {"to": "web-push", "data": {"visit_id": 101}}}` answers what a browser would get.
  world.onPush('web-push', (data) => {
    const { visit_id, event_id } = WANTED.parse(data)
    const isWanted = ({ reference, eventId }: Appointment) =>
      visit_id === undefined ? eventId === event_id : reference === `visit-${visit_id}`
    for (const user of world.collection('users').all()) {
      const appointment = appointmentsOf(world, user.id).find(isWanted)
      if (appointment) return reminderPayload(world, user.id, appointment)
    }
    throw new Error('There is no such appointment.')
  })

  function look(): void {
    // Whoever sits at that browser after its session may be anybody.
    for (const { id, session_id } of subscriptions.all())
      if (!world.collection('sessions').get(session_id)) subscriptions.remove(id)
    const enabled = subscriptions.filter(({ pre_session_enabled }) => pre_session_enabled)
    for (const userId of new Set(enabled.map(({ user_id }) => user_id))) remind(userId)
    if (subscriptions.all().length > 0) stopLooking = world.clock.after(LOOK_AGAIN_MS, look)
  }

  function remind(userId: number): void {
    const now = world.clock.now()
    for (const appointment of appointmentsOf(world, userId, now, now + AHEAD_MS)) {
      const reminder = reminderOf(world, userId, appointment.reference)
      if (reminder.is_dismissed || reminder.sent_for === appointment.start_at) continue
      reminder.sent_for = appointment.start_at
      const properties = reminderPayload(world, userId, appointment)
      const send = () =>
        void world.log.add({ kind: 'event', source: 'web-push', name: properties.tag, properties })
      world.jobs.start({ name: 'reminder', user: userId, run: send })
    }
  }
}
