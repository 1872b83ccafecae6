/*
 * Passes levels on to the shell at most once every 50 ms and drops those in between, while a rest
 * goes out at once.
 */
import { desktopBridge } from '@/config/environment/desktop-bridge'
import type { DesktopBridge } from '@desktop/bridge'

const AUDIO_LEVEL_SEND_INTERVAL_MS = 50

/** Shows how loud the microphone is in the desktop application's widget, 0 to 1. */
export function createAudioLevelSender(
  shell: Pick<DesktopBridge, 'widgetSetAudioLevel'> | undefined = desktopBridge(),
) {
  let sentAtMs = -Infinity
  return {
    rest: () => {
      // Lets the first level of the next dictation through without a wait.
      sentAtMs = -Infinity
      shell?.widgetSetAudioLevel(0)
    },
    send: (level: number) => {
      const now = performance.now()
      if (now - sentAtMs < AUDIO_LEVEL_SEND_INTERVAL_MS) return
      sentAtMs = now
      shell?.widgetSetAudioLevel(level)
    },
  }
}
