/*
 * Chooses the tone and icon of an alert: an interruption by its cause, any other kind from a table
 * of its own. Both tables are typed to be complete, so a new kind or cause does not compile until
 * it has an entry here.
 */
import { EXTENSION_ALERT } from '@/services/browser-extension/constants'
import type { ExtensionAlertKind, ExtensionInterruptionCause } from '@/services/browser-extension/types'
import type { PopupAlert } from '../shared/messages'
import type { IconName } from './icons'

interface AlertLook {
  tone: 'brand' | 'warning' | 'danger'
  icon: IconName
}

const LOOKS: Record<Exclude<ExtensionAlertKind, 'interrupted'>, AlertLook> = {
  'save-error': { tone: 'danger', icon: 'cloud-off' },
  'no-audio': { tone: 'warning', icon: 'volume-x' },
  'transcription-error': { tone: 'warning', icon: 'circle-alert' },
  'session-ending-soon': { tone: 'warning', icon: 'clock' },
  'session-auto-closed': { tone: 'brand', icon: 'circle-check' },
  'upcoming-session': { tone: 'brand', icon: 'clock' },
}

/**
 * An interruption that comes without a cause takes the `network` icon. The tone is danger whatever
 * the cause.
 */
const INTERRUPTION_ICONS: Record<ExtensionInterruptionCause, IconName> = {
  network: 'wifi-off',
  microphone: 'mic-off',
  server: 'circle-alert',
}

/** Danger: recording or saving stopped. Warning: it goes on, but somebody has to look. */
export const alertLook = ({ kind, cause }: PopupAlert): AlertLook =>
  kind === EXTENSION_ALERT.RECORDING_INTERRUPTED
    ? { tone: 'danger', icon: INTERRUPTION_ICONS[cause ?? 'network'] }
    : LOOKS[kind]
