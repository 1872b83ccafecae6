/*
 * Serves the signed-in user's own record: reading it, noting set-up steps, changing settings and
 * deleting the account. Handlers change `call.user` in place. Routes under `me` need no further
 * check of whose record it is, while those under `users/:id` go through `requireSelf`, which
 * accepts just the caller's own id.
 */
import { z } from 'zod'
import type { Call } from '../core/server/call.ts'
import { sendMail } from '../core/practice/mail.ts'
import type { Module, Services } from '../core/server/module.ts'
import { isInClinic, roleOf, type StoredUser } from '../core/people/people.ts'
import { invalid, refuse } from '../core/server/refusal.ts'
import { toUser } from '../core/people/user-answer.ts'
import { id, name, optionalText } from '../core/server/values.ts'
import type { World } from '../core/world/world.ts'
import { endedTeams } from './teams.ts'

const REASONS = [
  'not_satisfied',
  'too_difficult_to_figure_out',
  'missing_features',
  'does_not_fit_my_budget',
  'switching_to_another_tool',
  'other',
]

/** The signed-in user, their set-up and their settings. */
export const user: Module = (services) => {
  identity(services)
  setUp(services)
  settings(services)
  accountDeletion(services)
}

function identity({ api, world }: Services): void {
  api.get('me', ({ user }) => toUser(world, user))
  api.get('me/entitlements', ({ user }) => ({ max_session_seconds: user.max_session_seconds }))
  api.get('intercom/identity', ({ user }) => ({ intercom_user_hash: `local-${user.id}` }))

  // The log keeps the body of every call: nothing else is needed.
  api.post('me/attribution-touches', () => undefined)
}

/** What somebody has done to get ready: applications, microphone, calendar. */
function setUp({ api, world }: Services): void {
  api.post('me/onboarding/progress', (call) => {
    call.read(z.object({ action: z.literal('finished'), surface: z.string().nullish() }))
    call.user.onboarding_completed = true
    return toUser(world, call.user)
  })

  api.post('me/desktop/download', ({ user }) => {
    // `??=` keeps the first value, so a second download changes none of the three fields.
    user.desktop_download_clicked_at ??= world.clock.time()
    user.onboarding.desktop_app_completed_at ??= world.clock.time()
    user.onboarding.desktop_app_method ??= 'download'
  })

  api.post('me/desktop/email-link', (call) => {
    call.read(z.object({ source: z.enum(['finish_setup', 'mobile_app_fake_door']) }))
    call.user.desktop_link_emailed_at = world.clock.time()
    sendMail(world, {
      to: call.user.email_address,
      subject: 'Halvend for your computer',
      text: `For macOS: ${world.origin}/site/downloads/halvend.dmg and for Windows: ${world.origin}/site/downloads/halvend.exe`,
    })
  })

  api.put('me/browser-extension', (call) => {
    const { version } = call.read(z.object({ version: z.string() }))
    // The first detection fixes both dates, while the version follows each call. The method is
    // overwritten on purpose of being the stronger sign: `installed` from the store step becomes
    // `detected`.
    call.user.extension_detected_at ??= world.clock.time()
    call.user.extension_version = version
    call.user.onboarding.browser_extension_completed_at ??= world.clock.time()
    call.user.onboarding.browser_extension_method = 'detected'
  })

  api.put('me/browser-extension/store-opened', ({ user }) => {
    user.onboarding.browser_extension_completed_at ??= world.clock.time()
    // Leaves `detected` in place if the extension has already reported itself.
    user.onboarding.browser_extension_method ??= 'installed'
  })

  api.post('me/microphone/granted', (call) => {
    const { source } = call.read(z.object({ source: z.enum(['desktop_app', 'web']) }))
    // Date and source belong together and describe the first grant; without this return, a later
    // one from the web would replace `desktop_app`.
    if (call.user.mic_permission_granted_at) return
    call.user.mic_permission_granted_at = world.clock.time()
    call.user.mic_permission_source = source
  })

  api.put('users/:id/requested-calendar-provider', (call) => {
    const { requested_calendar_provider } = call.read(
      z.object({ requested_calendar_provider: z.string().max(255).nullable() }),
    )
    // Refuses before anything is written, and returns the same record as `call.user`.
    const { onboarding } = requireSelf(call)
    call.user.requested_calendar_provider = requested_calendar_provider
    // Clearing the provider with null leaves the calendar step as completed as it was.
    if (requested_calendar_provider) {
      onboarding.calendar_completed_at ??= world.clock.time()
      onboarding.calendar_method ??= 'other_provider'
    }
    return toUser(world, call.user)
  })
}

function settings({ api, world }: Services): void {
  api.put('me/timezone', (call) => {
    call.user.timezone = call.read(z.object({ timezone: timeZone })).timezone
  })

  api.put('me/memory', (call) => change(call, z.object({ memory: optionalText(4_000) })))

  api.put('users/:id/week-start', (call) =>
    changeOwn(call, z.object({ week_starts_on: z.enum(['sunday', 'monday']) })),
  )
  api.put('users/:id/default-note-template', (call) => {
    // A missing field and null both end up as null, which clears the default, so the check below
    // needn't consider undefined.
    const { note_template_id } = call.read(z.object({ note_template_id: id.nullish().default(null) }))
    if (note_template_id !== null && !world.collection('note_templates').get(note_template_id))
      invalid({ note_template_id: 'There is no such template.' })
    requireSelf(call).default_note_template_id = note_template_id
    return toUser(world, call.user)
  })
  api.put('users/:id/profile', (call) => changeOwn(call, z.object({ name })))

  // The schema decides which fields can reach the user record, since `z.object` drops keys that it
  // doesn't name. Keep the schemas that are passed here narrow.
  function change(call: Call, schema: z.ZodType<Partial<StoredUser>>) {
    return toUser(world, Object.assign(call.user, call.read(schema)))
  }

  function changeOwn(call: Call, schema: z.ZodType<Partial<StoredUser>>) {
    requireSelf(call)
    return change(call, schema)
  }
}

function accountDeletion({ api, world }: Services): void {
  api.delete('users/:id', (call) => {
    const leaving = requireSelf(call)
    call.read(z.object({ reason: z.enum(REASONS), additional_feedback: z.string().nullish() }))
    // The last of the checks, all of which come before the first change, so a refused deletion
    // leaves the account and its sessions as they were.
    refuseWhileNeeded(world, leaving)
    leaving.is_deleted = true
    // The user record is kept and only flagged, but all of the user's sessions go, not just the
    // one that made this call.
    const sessions = world.collection('sessions')
    for (const session of sessions.filter(({ user_id }) => user_id === leaving.id))
      sessions.remove(session.id)
  })
}

/**
 * `Intl.DateTimeFormat` throws on a zone it doesn't know, so building one is the test:
 * `Europe/Berlin` passes, while `Mars/Base` ends in the catch and becomes a validation message.
 */
const timeZone = z.string().refine((name) => {
  try {
    return Boolean(new Intl.DateTimeFormat('en', { timeZone: name }))
  } catch {
    return false
  }
}, 'Unknown time zone.')

function requireSelf(call: Call): StoredUser {
  return call.id() === call.user.id ? call.user : refuse('forbidden')
}

function refuseWhileNeeded(world: World, user: StoredUser): void {
  const members = world.collection('team_members')
  const owns = (teamId: number) => members.filter((it) => it.team_id === teamId && it.role === 'owner')
  if (isInClinic(world, user)) {
    // Both outcomes refuse, as nobody in a clinic can delete their account; this only picks the
    // reason. One of two owners gets `account_in_clinic_team`, a sole owner `last_team_owner`.
    const isOnlyOwner = roleOf(world, user) === 'owner' && owns(user.team_id).length === 1
    refuse(isOnlyOwner ? 'last_team_owner' : 'account_in_clinic_team')
  }
  // An ended clinic still holds its owner back until its deletion date has passed, because
  // `endedTeams` leaves it out only from then on.
  if (endedTeams(world, user.id).length > 0) refuse('last_team_owner')
}
