import { tv, type VariantProps } from 'tailwind-variants'
import { Waveform } from '@/components/kit/status/waveform'
import { useAudioLevelRef } from '@/components/live-session/use-audio-level-ref'

const statusVariants = tv({
  base: 'inline-flex h-10 items-center gap-2.5 rounded-full px-4 font-semibold whitespace-nowrap transition-colors',
  variants: {
    tone: {
      recording: 'bg-brand-background text-brand-foreground',
      resting: 'bg-disable-background text-base-foreground',
      fault: 'bg-danger-background-subtle text-danger-foreground-subtle',
    },
  },
})

type SessionStatusProps = Required<VariantProps<typeof statusVariants>> & { text: string }

/** The one place that answers, from across the room: does it record? */
export function SessionStatus({ tone, text }: SessionStatusProps) {
  const levelRef = useAudioLevelRef()
  return (
    <div role="status" className={statusVariants({ tone })}>
      <Waveform
        color={tone === 'recording' ? 'secondary' : 'disabled'}
        isRecording={tone === 'recording'}
        levelRef={levelRef}
      />
      {text}
    </div>
  )
}
