/*
 * Checks one usage event: the event name picks the variant, and the fields must then be exactly
 * that variant's. extensionPushSchema embeds the result, so one unknown name or extra field fails
 * the whole push, and connectExtensionPort drops it silently. A new event or field must therefore
 * be known here before an extension sends it.
 */
import * as z from 'zod/mini'
import {
  BACKGROUND_START_FAILURE,
  CALL_PLATFORM,
  EXTENSION_ANALYTICS_EVENT,
  EXTENSION_PROMPT,
  EXTENSION_PROMPT_CLOSE,
  EXTENSION_START_FLOW,
  EXTENSION_START_TRIGGER,
  POPUP_OPENED_BY,
  POPUP_VIEW_KIND,
} from '../constants'

const prompt = z.enum(EXTENSION_PROMPT)
/**
 * Unlike platformField this has no default: null is accepted, a missing key is not.
 */
const platform = z.nullable(z.enum(CALL_PLATFORM))

/** How the extension is used. Each event is closed, so that nothing of a call's address can travel along. */
export const extensionAnalyticsSchema = z.discriminatedUnion('event', [
  z.strictObject({ event: z.literal(EXTENSION_ANALYTICS_EVENT.PROMPT_SHOWN), prompt, platform }),
  z.strictObject({
    event: z.literal(EXTENSION_ANALYTICS_EVENT.PROMPT_CLOSED),
    prompt,
    how: z.enum(EXTENSION_PROMPT_CLOSE),
  }),
  z.strictObject({
    event: z.literal(EXTENSION_ANALYTICS_EVENT.START_REQUESTED),
    trigger: z.enum(EXTENSION_START_TRIGGER),
    flow: z.enum(EXTENSION_START_FLOW),
    platform,
  }),
  z.strictObject({
    event: z.literal(EXTENSION_ANALYTICS_EVENT.START_FAILED),
    reason: z.enum(BACKGROUND_START_FAILURE),
    platform,
  }),
  z.strictObject({ event: z.literal(EXTENSION_ANALYTICS_EVENT.APP_OPENED), platform }),
  z.strictObject({
    event: z.literal(EXTENSION_ANALYTICS_EVENT.POPUP_OPENED),
    view: z.enum(POPUP_VIEW_KIND),
    opened_by: z.enum(POPUP_OPENED_BY),
  }),
])
export type ExtensionAnalytics = z.infer<typeof extensionAnalyticsSchema>
