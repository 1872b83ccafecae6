import type { RefObject } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import { GuestAvatar } from '@/components/kit/data/guest-avatar'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { Waveform } from '@/components/kit/status/waveform'
import { t } from '@/i18n'

const pillVariants = tv({
  base: [
    'inline-flex items-center gap-2 rounded-full text-sm font-semibold tabular-nums shadow-lg',
    'transition-[opacity,translate,background-color] duration-300 focus-ring',
  ],
  variants: {
    placement: {
      floating: 'fixed right-6 bottom-6 z-40 h-12 pr-4 pl-5 max-md:hidden',
      inline: 'ml-auto h-9 px-3 shadow-none md:hidden',
    },
    isFaulty: {
      true: 'bg-danger-background text-danger-foreground hover:bg-danger-background-hover',
      false: 'bg-brand-background text-brand-foreground hover:bg-brand-background-hover',
    },
    isVisible: { false: 'translate-y-4 opacity-0' },
  },
})

export type RecordingPillProps = Required<
  Pick<VariantProps<typeof pillVariants>, 'placement' | 'isFaulty' | 'isVisible'>
> & {
  label: string
  patientName: string | null
  initials: string
  /** Takes the place of the level meter. */
  icon: Icon | null
  isRecording: boolean
  levelRef?: RefObject<number>
  onClick: () => void
}

/** Says on every page that a session is open, and leads back to it. */
export function RecordingPill({
  placement,
  isFaulty,
  isVisible,
  label,
  patientName,
  initials,
  icon: FaultIcon,
  isRecording,
  levelRef,
  onClick,
}: RecordingPillProps) {
  return (
    <button
      type="button"
      aria-label={t('visits.recordingIndicator.ariaLabel')}
      // `inert` also takes the focus from a pill that was just pressed and now hides.
      inert={!isVisible}
      // What it would cover makes room for it: `above-pill`.
      data-floating-pill={placement === 'floating' || undefined}
      className={pillVariants({ placement, isFaulty, isVisible })}
      onClick={onClick}
    >
      {FaultIcon ? (
        <FaultIcon />
      ) : (
        <Waveform color="secondary" isRecording={isVisible && isRecording} levelRef={levelRef} />
      )}
      {placement === 'floating' && (
        <>
          {initials && <GuestAvatar initials={initials} label={patientName ?? ''} />}
          {label}
          <Icons.ArrowRight />
        </>
      )}
    </button>
  )
}
