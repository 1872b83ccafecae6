import { useRef, type CSSProperties, type RefObject } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import { useWaveformLevels } from './use-waveform-levels'
import { shrunkTo, WAVEFORM_BARS, type WaveformBar } from './waveform-bars'

const waveformVariants = tv({
  base: 'w-0.5 shrink-0 rounded-full',
  variants: {
    color: {
      default: 'bg-brand-foreground-subtle',
      secondary: 'bg-brand-foreground',
      disabled: 'bg-disable-foreground',
    },
    motion: {
      live: '',
      idle: 'animate-waveform transition-[scale] duration-200',
      still: 'transition-[scale] duration-200',
    },
  },
  defaultVariants: { color: 'default' },
})

type WaveformProps = Pick<VariantProps<typeof waveformVariants>, 'color'> & {
  isCompact?: boolean
  isRecording: boolean
  /** The input level between 0 and 1; read while recording, never rendered. Without it the bars move by themselves. */
  levelRef?: RefObject<number>
}

export function Waveform({ color, isCompact = false, isRecording, levelRef }: WaveformProps) {
  const rowRef = useRef<HTMLSpanElement>(null)
  useWaveformLevels({ rowRef, isRecording, levelRef })
  const motion = !isRecording ? 'still' : levelRef ? 'live' : 'idle'

  return (
    <span ref={rowRef} aria-hidden className="inline-flex h-6 items-center gap-0.5">
      {WAVEFORM_BARS.map((bar) => (
        <span
          key={bar.keyframes}
          className={waveformVariants({ color, motion })}
          style={{
            height: bar.peakHeight,
            ...(motion !== 'live' && { scale: shrunkTo(restingHeight(bar, isCompact), bar) }),
            ...(motion === 'idle' && idleMotion(bar)),
          }}
        />
      ))}
    </span>
  )
}

const restingHeight = ({ baseHeight }: WaveformBar, isCompact: boolean) =>
  isCompact ? Math.round(baseHeight / 2) : baseHeight

const idleMotion = ({ delayMs, keyframes }: WaveformBar): CSSProperties => ({
  animationName: keyframes,
  animationDelay: `${delayMs}ms`,
})
