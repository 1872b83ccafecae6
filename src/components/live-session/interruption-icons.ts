import { Icons, type Icon } from '@/components/kit/foundations/icons'
import type { interruptionDisplayCategory } from '@/services/visits'

/** What an interruption is called on screen. */
export type ShownInterruption = NonNullable<ReturnType<typeof interruptionDisplayCategory>>

export const INTERRUPTION_ICON: Record<ShownInterruption, Icon> = {
  microphone: Icons.MicOff,
  microphoneDenied: Icons.MicOff,
  network: Icons.WifiOff,
  server: Icons.AlertCircle,
}

/** Of the action that brings the recording back; a lost connection comes back by itself. */
export const INTERRUPTION_ACTION_ICON: Record<ShownInterruption, Icon | null> = {
  microphone: Icons.Mic,
  microphoneDenied: Icons.Mic,
  network: null,
  server: Icons.Mic,
}
