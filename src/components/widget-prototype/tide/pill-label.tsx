/*
 * Chooses the one label beside the pill in a fixed order: dictation, then a live session, then the
 * hint to start. The first that applies is returned, and its isVisible decides whether it shows.
 * What is pointed at comes in as visibleLabel, the texts from the dictation copy and the mode.
 */
import { t } from '@/i18n'
import { getDictationCopy } from '../dictation/dictation-copy'
import { useDictationLabelWindow } from '../dictation/use-dictation-label-window'
import { getPauseText } from './session-buttons'
import { getLiveStatus } from './pill-mode'
import { TideLabel } from './tide-label'
import type { Tide } from './use-tide-stack'

/** The middle of the session's buttons along the open pill. */
const ACTION_LABEL_OFFSET = { pause: 41, end: 69 }

/** What the pill says beside itself: most of all, how the dictation goes. */
export function PillLabel({ tide }: { tide: Tide }) {
  const { dictation, mode, sheet, visibleLabel } = tide
  const { edge } = tide.dock
  const isAnnouncing = useDictationLabelWindow(dictation)
  const action = visibleLabel === 'pause' || visibleLabel === 'end' ? visibleLabel : null
  const isPointedAt = visibleLabel === 'pill' || action !== null
  const copy = getDictationCopy(dictation)
  const status = getLiveStatus(mode)

  if (copy) {
    // The announcement shows by itself only while no other label does: with 'upcoming' pointed at,
    // isPointedAt is false and visibleLabel is not null, so it gives way.
    const mayShow = isPointedAt || (visibleLabel === null && isAnnouncing)
    return (
      <TideLabel edge={edge} isVisible={sheet === null && mayShow}>
        {copy.status}
        {copy.hint && <span className="ml-1.5 font-normal opacity-80">{copy.hint}</span>}
      </TideLabel>
    )
  }
  // In a session the pill itself has no label: 'pill' leaves action null, and only the two buttons
  // get one, at their own offset.
  if (status) {
    return (
      <TideLabel edge={edge} isVisible={action !== null} position={action && ACTION_LABEL_OFFSET[action]}>
        {action === 'end' ? t('notch.endSession') : getPauseText(mode)}
      </TideLabel>
    )
  }
  return (
    <TideLabel
      edge={edge}
      isVisible={mode === 'idle' && isPointedAt && tide.agenda.status !== 'cannotRecord'}
    >
      {t('widget.stack.start')}
    </TideLabel>
  )
}
