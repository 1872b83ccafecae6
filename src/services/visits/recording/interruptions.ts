import { z } from 'zod'

// A recording that stops by itself says why. Screens show only the category of the reason.

export const INTERRUPTION_REASON = {
  MIC_LOST: 'mic_lost',
  CONNECTION_LOST: 'connection_lost',
  SOCKET_CLOSED: 'socket_closed',
  CONNECT_FAILED: 'connect_failed',
  TOKEN_REFRESH_FAILED: 'token_refresh_failed',
  MIC_PERMISSION_DENIED: 'mic_permission_denied',
  OFFLINE: 'offline',
  SAVE_FAILED: 'save_failed',
  SYSTEM_AUDIO_UNAVAILABLE: 'system_audio_unavailable',
  APP_RESTARTED_MID_VISIT: 'app_restarted_mid_visit',
} as const
export const interruptionReasonSchema = z.enum(INTERRUPTION_REASON)
export type InterruptionReason = z.infer<typeof interruptionReasonSchema>

export const INTERRUPTION_CATEGORY = {
  NETWORK: 'network',
  MICROPHONE: 'microphone',
  SERVER: 'server',
} as const
export type InterruptionCategory = (typeof INTERRUPTION_CATEGORY)[keyof typeof INTERRUPTION_CATEGORY]

/** Shown in place of `microphone` when the browser or the system refused it. */
export const MICROPHONE_DENIED_CATEGORY = 'microphoneDenied'

export const recordingInterruptionSchema = z.object({
  startedAt: z.string(),
  /** Null while the interruption lasts. */
  resumedAt: z.string().nullable(),
  /** One that these screens don't know reads as a fault of the service. */
  reason: interruptionReasonSchema.catch(INTERRUPTION_REASON.SOCKET_CLOSED),
})
export type RecordingInterruption = z.infer<typeof recordingInterruptionSchema>

const CATEGORY_OF_REASON: Record<InterruptionReason, InterruptionCategory> = {
  connection_lost: 'network',
  offline: 'network',
  mic_lost: 'microphone',
  mic_permission_denied: 'microphone',
  system_audio_unavailable: 'microphone',
  socket_closed: 'server',
  connect_failed: 'server',
  token_refresh_failed: 'server',
  save_failed: 'server',
  app_restarted_mid_visit: 'server',
}

export const interruptionCategory = (reason: InterruptionReason) => CATEGORY_OF_REASON[reason]

export const interruptionDisplayCategory = (
  category: InterruptionCategory | null,
  micAccessDenied: boolean,
) =>
  category === INTERRUPTION_CATEGORY.MICROPHONE && micAccessDenied ? MICROPHONE_DENIED_CATEGORY : category
