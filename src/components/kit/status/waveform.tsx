import { useRef, type CSSProperties, type RefObject } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import { useWaveformLevels } from './use-waveform-levels'
import { WAVEFORM_BARS, type WaveformBar } from './waveform-bars'

const waveformVariants = tv({
  base: 'w-0.5 shrink-0 rounded-full',
  variants: {
    color: {
      default: 'bg-brand-foreground-subtle',
      secondary: 'bg-base-background',
      disabled: 'bg-disable-foreground',
    },
    motion: {
      live: 'transition-[height] duration-100 ease-out',
      idle: 'animate-waveform transition-[height] duration-200',
      still: 'transition-[height] duration-200',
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
          style={
            motion === 'live'
              ? undefined
              : { ...restingHeight(bar, isCompact), ...(motion === 'idle' && idleMotion(bar)) }
          }
        />
      ))}
    </span>
  )
}

function restingHeight({ baseHeight }: WaveformBar, isCompact: boolean): CSSProperties {
  return { height: isCompact ? Math.round(baseHeight / 2) : baseHeight }
}

function idleMotion({ delayMs, keyframes }: WaveformBar): CSSProperties {
  return { animationName: keyframes, animationDelay: `${delayMs}ms` }
}
