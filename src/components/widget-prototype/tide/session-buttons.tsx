/*
 * Offers pause or resume and the end of the session, handing each click to the stack's clicks and
 * each hover to its labels.
 */
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { PillActionButton } from './pill-action-button'
import type { Tide } from './use-tide-stack'

/**
 * Everything but 'paused' reads as pause, 'starting' and 'ending' included. PillLabel uses the
 * same text, so the visible label and the accessible name agree.
 */
export const getPauseText = (mode: Tide['mode']) =>
  mode === 'paused' ? t('notch.pauseResume.resume') : t('notch.pauseResume.pause')

/** In the open pill of a session. */
export function SessionButtons({ tide }: { tide: Tide }) {
  const { clicks, labels, mode, sheet } = tide
  const PauseIcon = mode === 'paused' ? Icons.Play : Icons.Pause
  return (
    <>
      <PillActionButton
        aria-label={getPauseText(mode)}
        onClick={clicks.togglePause}
        {...labels.showOnHover('pause')}
      >
        <PauseIcon aria-hidden className="size-3.5" />
      </PillActionButton>
      <PillActionButton
        aria-label={t('notch.endSession')}
        aria-expanded={sheet === 'endConfirmation'}
        onClick={({ currentTarget }) => clicks.end(currentTarget)}
        {...labels.showOnHover('end')}
      >
        <Icons.LogOut aria-hidden className="size-3.5" />
      </PillActionButton>
    </>
  )
}
