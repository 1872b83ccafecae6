/*
 * Shows a session inside the pill: a spinner while it starts or ends, otherwise a waveform,
 * followed by the buttons the caller passes in.
 */
import type { ReactNode, RefObject } from 'react'
import { Spinner } from '@/components/kit/status/spinner'
import { Waveform } from '@/components/kit/status/waveform'
import { t } from '@/i18n'
import type { LiveStatus } from './pill-mode'

type LivePillContentProps = {
  status: LiveStatus
  /**
   * A ref, so that a new sound level does not render the pill again.
   */
  levelRef: RefObject<number>
  /** What can be done to the session. */
  children: ReactNode
}

/** What the pill shows of a session. The click of its first button is the pill's. */
export function LivePillContent({ status, levelRef, children }: LivePillContentProps) {
  // In these two states the session is in transition, so the button is disabled as well.
  const isChanging = status === 'starting' || status === 'ending'
  // The first button has no click handler: its click bubbles up to the pill. Children that act on
  // their own must stop that.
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
      {children}
    </>
  )
}
