import * as z from 'zod/mini'
import {
  APP_FEATURE,
  BACKGROUND_START_FAILURE,
  EXTENSION_ALERT,
  EXTENSION_INTERRUPTION_CAUSE,
  REMINDER_ACTION,
} from '../constants'
import { knownNames } from './fields'

// What the page posts on its port to the extension.

const backgroundStartOutcomeSchema = z.discriminatedUnion('status', [
  z.object({ status: z.literal('started') }),
  z.object({ status: z.literal('failed'), reason: z.enum(BACKGROUND_START_FAILURE) }),
])
export type BackgroundStartOutcome = z.infer<typeof backgroundStartOutcomeSchema>

const extensionAlertSchema = z.object({
  kind: z.enum(EXTENSION_ALERT),
  /** The time of what the alert is about, in milliseconds. */
  at: z.number(),
  /** Comes back when the clinician chooses the alert's action. */
  reminderId: z.optional(z.string()),
  reminderAction: z.optional(z.enum(REMINDER_ACTION)),
  name: z.optional(z.nullable(z.string())),
})
/** Something that the extension may show in place of the system's notification. */
export type ExtensionAlert = z.infer<typeof extensionAlertSchema>

/** A figure that cannot be true says nothing, and takes nothing else of the message with it. */
const nullUnless = (isPossible: (value: number) => boolean) =>
  z.pipe(
    z.nullable(z.number()),
    z.transform((value) => (value !== null && isPossible(value) ? value : null)),
  )

const sessionStateSchema = z.object({
  type: z.literal('session-state'),
  live: z.boolean(),
  /** From when the recorded time counts, in milliseconds; null while the clock stands. */
  recordingStartedAt: nullUnless((startedAt) => startedAt > 0),
  /** Recorded before the clock started the last time. */
  recordedSeconds: z.optional(nullUnless((seconds) => seconds >= 0)),
  paused: z.optional(z.boolean()),
  interrupted: z.optional(z.boolean()),
  interruptionCause: z.optional(z.nullable(z.enum(EXTENSION_INTERRUPTION_CAUSE))),
  interruptedByMicrophone: z.optional(z.boolean()),
  /** Not live now: its clinician is in another call. It gives way to the next session, else it may go on. */
  waitsForClinician: z.optional(z.boolean()),
  /** False in a role that records no sessions. */
  mayRecord: z.optional(z.boolean()),
})
/** The session of one page, as the extension hears of it. */
export type SessionState = Omit<z.infer<typeof sessionStateSchema>, 'type'>

export const appMessageSchema = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('app-hello'),
    features: knownNames(APP_FEATURE),
    /** Who is signed in: what the extension keeps for another person is not for this one. */
    userId: z.optional(z.number()),
  }),
  sessionStateSchema,
  z.object({
    type: z.literal('background-start-result'),
    requestId: z.string(),
    outcome: backgroundStartOutcomeSchema,
  }),
  z.object({ type: z.literal('background-end-result'), requestId: z.string(), ended: z.boolean() }),
  z.object({ type: z.literal('await-call-tab-cancel') }),
  z.object({ type: z.literal('focus-call-tab') }),
  z.object({ type: z.literal('focus-captured-tab') }),
  z.object({ type: z.literal('open-meeting'), url: z.string() }),
  z.object({ type: z.literal('app-alert'), alertId: z.string(), alert: extensionAlertSchema }),
])
export type AppMessage = z.infer<typeof appMessageSchema>
