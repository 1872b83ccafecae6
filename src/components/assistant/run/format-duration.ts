import { t } from '@/i18n'

/** How long the assistant worked, in whole seconds: "1 min 5 s". */
export function formatDuration(durationMs: number): string {
  const totalSeconds = Math.floor(durationMs / 1_000)
  const minutes = Math.floor(totalSeconds / 60)
  const seconds = totalSeconds % 60
  if (totalSeconds < 1) return t('chat.timeline.duration.lessThanSecond')
  if (minutes === 0) return t('chat.timeline.duration.seconds', { count: seconds })
  if (seconds === 0) return t('chat.timeline.duration.minutes', { count: minutes })
  return t('chat.timeline.duration.minutesSeconds', { minutes, seconds })
}
