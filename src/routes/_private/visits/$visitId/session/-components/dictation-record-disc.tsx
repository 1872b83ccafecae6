import { useEffect, useRef, type RefObject } from 'react'
import { cn } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { subscribeWaveformTicker } from '@/components/kit/status/waveform-ticker'
import { useAudioLevelRef } from '@/components/live-session/use-audio-level-ref'
import { useLiveDuration } from '@/components/live-session/use-live-duration'
import { t } from '@/i18n'

const RING_GROWTH = 0.4

/** A dictation has one speaker and needs one thing on screen: that it is heard. */
export function DictationRecordDisc({ isRecording }: { isRecording: boolean }) {
  const ringRef = useRef<HTMLSpanElement>(null)
  useLevelRing(ringRef, isRecording)
  const { formattedDuration } = useLiveDuration()
  return (
    <div className="flex flex-col items-center gap-4 py-8 text-center">
      <div className="relative grid size-28 place-items-center">
        <span ref={ringRef} aria-hidden className="absolute inset-0 rounded-full bg-brand-ring opacity-0" />
        <span
          aria-hidden
          className={cn(
            'relative grid size-full place-items-center rounded-full transition-colors [&_svg]:size-10',
            isRecording
              ? 'bg-brand-background text-brand-foreground'
              : 'bg-disable-background text-disable-foreground',
          )}
        >
          <Icons.Mic />
        </span>
      </div>
      <p className="text-3xl font-semibold tabular-nums">{formattedDuration}</p>
      <p className="max-w-96 text-sm text-balance text-base-foreground-muted">
        {t(isRecording ? 'visits.dictation.recordingHint' : 'visits.dictation.pausedHint')}
      </p>
    </div>
  )
}

/** Written onto the element when the level has changed, and never drawn by React. */
function useLevelRing(ringRef: RefObject<HTMLElement | null>, isRecording: boolean) {
  const levelRef = useAudioLevelRef()
  useEffect(() => {
    const ring = ringRef.current
    if (!ring || !isRecording) return undefined
    let shownLevel = 0
    const unsubscribe = subscribeWaveformTicker(() => {
      const level = levelRef.current
      if (level === shownLevel) return
      shownLevel = level
      ring.style.scale = String(1 + level * RING_GROWTH)
      ring.style.opacity = String(level * RING_GROWTH)
    })
    return () => {
      unsubscribe()
      ring.removeAttribute('style')
    }
  }, [ringRef, levelRef, isRecording])
}
