import type { RefObject } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { Spinner } from '@/components/kit/status/spinner'
import { Waveform } from '@/components/kit/status/waveform'
import { t } from '@/i18n'
import { PillActionButton } from './pill-action-button'
import type { LiveStatus } from './pill-mode'

export type PillAction = 'toggle' | 'end'

type LivePillContentProps = {
  status: LiveStatus
  levelRef: RefObject<number>
  /** Left out while nothing can be done to the session. */
  actions?: {
    isConfirmingEnd: boolean
    onTogglePause: () => void
    onEnd: (button: HTMLElement) => void
    onPoint: (action: PillAction | null) => void
  }
}

export const getPauseText = (status: LiveStatus) =>
  status === 'paused' ? t('notch.pauseResume.resume') : t('notch.pauseResume.pause')

/** What the pill shows of a session. The click of its first button is the pill's. */
export function LivePillContent({ status, levelRef, actions }: LivePillContentProps) {
  const isChanging = status === 'starting' || status === 'ending'
  return (
    <>
      <button
        type="button"
        aria-label={t('widget.live.openApp')}
        disabled={isChanging}
        className="rounded-full focus-ring-inset"
      >
        <span
          role="status"
          aria-label={t(`widget.live.${status}`)}
          className="grid size-6 place-items-center"
        >
          {isChanging ? (
            <Spinner />
          ) : (
            <span className={status === 'recording' ? 'grid scale-y-75' : 'grid'}>
              <Waveform
                color="secondary"
                isRecording={status === 'recording'}
                isCompact={status !== 'recording'}
                levelRef={levelRef}
              />
            </span>
          )}
        </span>
      </button>
      {actions && <SessionActions status={status} {...actions} />}
    </>
  )
}

function SessionActions({
  status,
  isConfirmingEnd,
  onTogglePause,
  onEnd,
  onPoint,
}: Pick<LivePillContentProps, 'status'> & NonNullable<LivePillContentProps['actions']>) {
  const pointing = (action: PillAction) => ({
    onPointerEnter: () => onPoint(action),
    onPointerLeave: () => onPoint(null),
    onFocus: () => onPoint(action),
    onBlur: () => onPoint(null),
  })
  return (
    <>
      <PillActionButton aria-label={getPauseText(status)} onClick={onTogglePause} {...pointing('toggle')}>
        {status === 'paused' ? (
          <Icons.Play aria-hidden className="size-3.5" />
        ) : (
          <Icons.Pause aria-hidden className="size-3.5" />
        )}
      </PillActionButton>
      <PillActionButton
        aria-label={t('notch.endSession')}
        aria-expanded={isConfirmingEnd}
        onClick={({ currentTarget }) => onEnd(currentTarget)}
        {...pointing('end')}
      >
        <Icons.LogOut aria-hidden className="size-3.5" />
      </PillActionButton>
    </>
  )
}
