import { t } from '@/i18n'
import { getDictationCopy } from '../dictation/dictation-copy'
import { useDictationLabelWindow } from '../dictation/use-dictation-label-window'
import { getPauseText, type PillAction } from './live-pill-content'
import { getLiveStatus } from './pill-mode'
import { TideLabel } from './tide-label'
import type { Tide } from './use-tide-stack'

/** The middle of the session buttons along the open pill. */
const ACTION_LABEL_OFFSET: Record<PillAction, number> = { toggle: 41, end: 69 }

/** What the pill says beside itself: most of all, how the dictation goes. `pointed`: the button under the pointer. */
export function PillLabel({ tide, pointed }: { tide: Tide; pointed: PillAction | null }) {
  const { dictation, mode, sheet, visibleLabel } = tide
  const { edge } = tide.dock
  const isAnnouncing = useDictationLabelWindow(dictation)
  const copy = getDictationCopy(dictation)
  const status = getLiveStatus(mode)
  const key = mode === 'idle' ? 'pill-start' : 'pill-live'

  if (copy) {
    const mayShow = visibleLabel === key || (visibleLabel === null && isAnnouncing)
    return (
      <TideLabel edge={edge} isVisible={sheet === null && mayShow}>
        {copy.status}
        {copy.hint && <span className="ml-1.5 font-normal opacity-80">{copy.hint}</span>}
      </TideLabel>
    )
  }
  if (status) {
    return (
      <TideLabel
        edge={edge}
        isVisible={visibleLabel === key && pointed !== null}
        position={pointed ? ACTION_LABEL_OFFSET[pointed] : undefined}
      >
        {pointed === 'end' ? t('notch.endSession') : getPauseText(status)}
      </TideLabel>
    )
  }
  return (
    <TideLabel edge={edge} isVisible={visibleLabel === key}>
      {t('widget.stack.start')}
    </TideLabel>
  )
}
