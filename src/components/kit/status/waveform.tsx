/*
 * Draws five bars in one of two ways. While recording with a levelRef, LiveBars shows a window on
 * the prepared strip of pictures, which useWaveformLevels moves without rendering again. Otherwise
 * each bar is an element of its own, at rest or, while recording, moved by its keyframes.
 */
import { useRef, type CSSProperties, type RefObject } from 'react'
import { cn, tv, type VariantProps } from 'tailwind-variants'
import { useWaveformLevels } from './use-waveform-levels'
import { shrunkTo, WAVEFORM_BARS, type WaveformBar } from './waveform-bars'
import { FLIPBOOK } from './waveform-flipbook'

const waveformVariants = tv({
  base: 'inline-flex h-6 items-center gap-0.5',
  variants: {
    color: {
      default: 'text-brand-foreground-subtle',
      secondary: 'text-brand-foreground',
      disabled: 'text-disable-foreground',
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

export const Waveform = ({ color, isCompact = false, isRecording, levelRef }: WaveformProps) => (
  <span aria-hidden className={waveformVariants({ color })}>
    {isRecording && levelRef ? (
      <LiveBars levelRef={levelRef} />
    ) : (
      WAVEFORM_BARS.map((bar) => (
        <span
          key={bar.keyframes}
          className={cn(
            'w-0.5 shrink-0 rounded-full bg-current transition-[scale] duration-200',
            isRecording && 'animate-waveform',
          )}
          style={{
            height: bar.peakHeight,
            scale: shrunkTo(restingHeight(bar, isCompact), bar),
            ...(isRecording && idleMotion(bar)),
          }}
        />
      ))
    )}
  </span>
)

/**
 * The window has the size of one picture of the strip, 18 by 24 px, and must change along with
 * FLIPBOOK. It has to be the direct parent of the svg, since the hook watches that parent to learn
 * whether the meter is on screen.
 */
function LiveBars({ levelRef }: { levelRef: RefObject<number> }) {
  const stripRef = useRef<SVGSVGElement>(null)
  useWaveformLevels(stripRef, levelRef)
  return (
    <span className="h-[24px] w-[18px] overflow-clip contain-strict">
      <svg
        ref={stripRef}
        width={FLIPBOOK.width}
        height={FLIPBOOK.height}
        strokeWidth={FLIPBOOK.barWidth}
        strokeLinecap="round"
        className="stroke-current will-change-transform"
      >
        <path d={FLIPBOOK.path} />
      </svg>
    </span>
  )
}

/**
 * Compact bars rest at half their height: 14 becomes 7.
 */
const restingHeight = ({ baseHeight }: WaveformBar, isCompact: boolean) =>
  isCompact ? Math.round(baseHeight / 2) : baseHeight

/**
 * The delays differ from bar to bar, so that they don't move in step.
 */
const idleMotion = ({ delayMs, keyframes }: WaveformBar): CSSProperties => ({
  animationName: keyframes,
  animationDelay: `${delayMs}ms`,
})
