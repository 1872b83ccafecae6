import { MIC_PERMISSION_SOURCE } from '@/config/analytics/values'
import { noteMicPermissionError } from './permission-memory'
import { MIC_PERMISSION_CAUSE, micPermissionCause, type MicPermissionCause } from './refusal-guidance'

/** Null where the browser does not tell. */
export async function queryMicPermission(): Promise<PermissionStatus | null> {
  try {
    return await navigator.permissions.query({ name: 'microphone' })
  } catch {
    return null
  }
}

export const readMicPermissionState = async () => (await queryMicPermission())?.state ?? null

type Attempt = { isOpen: true } | { isOpen: false; error: unknown }

/** Opens a microphone and lets go of it at once: only this tells whether the next recording will have one. */
export async function tryOpenMicrophone(): Promise<Attempt> {
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
    for (const track of stream.getTracks()) track.stop()
    return { isOpen: true }
  } catch (error) {
    return { isOpen: false, error }
  }
}

/**
 * What keeps an opened visit from being recorded; null when nothing does. Asks the browser for the microphone only
 * when that brings no question up.
 */
export async function probeMicOnVisitOpen(probesWhenGranted: boolean): Promise<MicPermissionCause | null> {
  const state = await readMicPermissionState()
  if (state !== 'denied' && !(state === 'granted' && probesWhenGranted)) return null
  const attempt = await tryOpenMicrophone()
  return attempt.isOpen ? null : (micPermissionCause(attempt.error) ?? MIC_PERMISSION_CAUSE.SITE)
}

/** Only a refused microphone keeps a session from starting; the engine reports every other trouble with it. */
export async function probeMicForStart(): Promise<MicPermissionCause | null> {
  const [state, attempt] = await Promise.all([readMicPermissionState(), tryOpenMicrophone()])
  if (attempt.isOpen) return null
  noteMicPermissionError(attempt.error, MIC_PERMISSION_SOURCE.RECORDING)
  return micPermissionCause(attempt.error) ?? (state === 'denied' ? MIC_PERMISSION_CAUSE.SITE : null)
}
