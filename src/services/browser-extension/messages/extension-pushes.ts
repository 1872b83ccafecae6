import * as z from 'zod/mini'
import { BACKGROUND_INSTANT_SESSION_TYPE, INSTANT_SESSION_TYPE } from '../constants'
import { extensionAnalyticsSchema } from './extension-analytics'
import { callOutputField, extensionStateFields, nonEmptyText, platformField, withDefault } from './fields'

// What the extension posts on the port that the page opened. A `requestId` comes back with the page's answer.

const extensionStateSchema = z.object({ type: z.literal('extension-state'), ...extensionStateFields })
export type ExtensionState = Omit<z.infer<typeof extensionStateSchema>, 'type'>

export const extensionPushSchema = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('start-session-requested'),
    platform: platformField,
    autoStart: withDefault(z.boolean(), false),
  }),
  z.object({
    type: z.literal('start-session-in-background'),
    platform: platformField,
    requestId: nonEmptyText,
  }),
  z.object({ type: z.literal('continue-session-in-app'), platform: platformField }),
  z.object({ type: z.literal('call-tab-ready') }),
  z.object({ type: z.literal('reminder-action'), reminderId: nonEmptyText }),
  z.object({
    type: z.literal('alert-applied'),
    alertId: nonEmptyText,
    popupShown: withDefault(z.boolean(), false),
  }),
  z.object({
    type: z.literal('awaiting-call-state'),
    callDetected: z.boolean(),
    platform: platformField,
  }),
  z.object({ type: z.literal('end-session-requested') }),
  z.object({
    type: z.literal('call-started'),
    platform: platformField,
    /** Certainly not the call that the live session records: another room, perhaps with the next patient. */
    otherCall: z.optional(z.boolean()),
  }),
  z.object({ type: z.literal('call-ended'), platform: platformField }),
  /** The call that the session records goes on in another tab, or the clinician is back in it. */
  z.object({ type: z.literal('call-tab-moved'), platform: platformField }),
  z.object({ type: z.literal('call-output-changed'), output: callOutputField }),
  extensionStateSchema,
  z.object({ type: z.literal('extension-installed') }),
  z.object({ type: z.literal('open-support') }),
  z.object({ type: z.literal('show-session') }),
  z.object({ type: z.literal('end-session-in-background'), requestId: nonEmptyText }),
  z.object({
    type: z.literal('start-instant-session'),
    requestId: nonEmptyText,
    visitType: z.enum(BACKGROUND_INSTANT_SESSION_TYPE),
  }),
  z.object({ type: z.literal('start-instant-session-in-app'), visitType: z.enum(INSTANT_SESSION_TYPE) }),
  z.object({
    type: z.literal('extension-analytics'),
    analytics: extensionAnalyticsSchema,
    /** When it happened in the extension, which may be long before a page can take it. */
    occurredAt: z.optional(z.number().check(z.positive())),
  }),
])
export type ExtensionPush = z.infer<typeof extensionPushSchema>
