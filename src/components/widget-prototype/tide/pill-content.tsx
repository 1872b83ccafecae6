import { t } from '@/i18n'
import { DictationPillContent } from '../dictation/dictation-pill-content'
import { LivePillContent, type PillAction } from './live-pill-content'
import { getLiveStatus } from './pill-mode'
import { PillStartButton } from './pill-start-button'
import type { Tide } from './use-tide-stack'

type PillContentProps = { tide: Tide; onPoint: (action: PillAction | null) => void }

export function PillContent({ tide, onPoint }: PillContentProps) {
  const { clicks, dictation, isOpen, levelRef, mode, sheet } = tide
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
  if (mode === 'idle') return <PillStartButton name={t('widget.stack.start')} isOpen={isOpen} />
  return <DictationPillContent dictation={dictation} levelRef={levelRef} onFinish={clicks.finishDictation} />
}
