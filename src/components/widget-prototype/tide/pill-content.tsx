import { t } from '@/i18n'
import { getStartAriaLabel } from '../agenda/agenda-times'
import { DictationPillContent } from '../dictation/dictation-pill-content'
import { LivePillContent, type PillAction } from './live-pill-content'
import { getLiveStatus } from './pill-mode'
import { PillStartButton } from './pill-start-button'
import type { Tide } from './use-tide-stack'

type PillContentProps = { tide: Tide; onPoint: (action: PillAction | null) => void }

export function PillContent({ tide, onPoint }: PillContentProps) {
  const { agenda, clicks, dictation, isOpen, levelRef, mode, now, sheet } = tide
  const status = getLiveStatus(mode)
  if (status) {
    const hasActions = isOpen && (status === 'recording' || status === 'paused')
    const actions = {
      isConfirmingEnd: sheet === 'endConfirmation',
      onTogglePause: clicks.togglePause,
      onEnd: clicks.end,
      onPoint,
    }
    return <LivePillContent status={status} levelRef={levelRef} actions={hasActions ? actions : undefined} />
  }
  if (mode === 'idle') {
    const next = agenda.status === 'ready' ? agenda.sessions[0] : undefined
    const name = isOpen ? t('widget.stack.start') : getStartAriaLabel(next, now)
    return <PillStartButton name={name} isOpen={isOpen} />
  }
  return <DictationPillContent dictation={dictation} levelRef={levelRef} onFinish={clicks.finishDictation} />
}
