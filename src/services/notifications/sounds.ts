import interruptionAlert from './sounds/interruption-alert.mp3'
import chime from './sounds/notification.m4a'

// A missing sound and a browser that refuses to play are silent: the notice itself is on screen.

function createSound(address: string) {
  let made: HTMLAudioElement | undefined
  const element = () => (made ??= typeof Audio === 'undefined' ? undefined : new Audio(address))
  return {
    play: () => {
      const sound = element()
      if (!sound) return
      sound.currentTime = 0
      sound.play().catch(() => {})
    },
    unlock: async () => {
      const sound = element()
      if (!sound) return
      sound.muted = true
      try {
        await sound.play()
        sound.pause()
        sound.currentTime = 0
      } catch {
        // Refused: the next click tries again.
      }
      sound.muted = false
    },
  }
}

const notificationSound = createSound(chime)
const interruptionSound = createSound(interruptionAlert)

/** Browsers let a page make a sound later on when it has made one right after a click. */
export function unlockNotificationSounds() {
  void notificationSound.unlock()
  void interruptionSound.unlock()
}

export const playNotificationSound = notificationSound.play
export const playInterruptionAlertSound = interruptionSound.play
