import * as z from 'zod/mini'
import { BROWSER_EXTENSION_CAPABILITY, CALL_TAB_CAPTURE_FAILURE } from '../constants'
import {
  callOutputField,
  extensionStateFields,
  knownNames,
  nonEmptyText,
  platformField,
  withDefault,
} from './fields'

// Requests of the page that the extension answers once each, without a port.

export const webRequestSchema = z.object({
  type: z.enum(['ping', 'await-call-tab', 'capture-call-tab']),
})
export type WebRequest = z.infer<typeof webRequestSchema>

export const pingResponseSchema = z.object({
  type: z.literal('pong'),
  version: z.string(),
  capabilities: withDefault(knownNames(BROWSER_EXTENSION_CAPABILITY), []),
  ...extensionStateFields,
})
export type PingResponse = z.infer<typeof pingResponseSchema>

export const awaitCallTabResponseSchema = z.object({
  type: z.literal('await-call-tab-result'),
  popupOpened: z.boolean(),
  callDetected: z.boolean(),
  platform: platformField,
})
export type AwaitCallTabResponse = z.infer<typeof awaitCallTabResponseSchema>

export const captureCallTabResponseSchema = z.discriminatedUnion('status', [
  z.object({
    type: z.literal('capture-call-tab-result'),
    status: z.literal('ready'),
    /** Opens the call tab's sound, in the page that asked and nowhere else. */
    streamId: nonEmptyText,
    platform: platformField,
    output: callOutputField,
  }),
  z.object({
    type: z.literal('capture-call-tab-result'),
    status: z.literal('unavailable'),
    reason: z.enum(CALL_TAB_CAPTURE_FAILURE),
  }),
])
export type CaptureCallTabResponse = z.infer<typeof captureCallTabResponseSchema>
