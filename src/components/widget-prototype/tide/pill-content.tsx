/*
 * Chooses what the pill holds from the current mode: a session, the start button or dictation.
 * Live modes are tested first, then idle, so whatever remains is dictation.
 */
import { t } from '@/i18n'
import { getStartAriaLabel } from '../agenda/agenda-times'
import { DictationPillContent } from '../dictation/dictation-pill-content'
import { LivePillContent } from './live-pill-content'
import { getLiveStatus } from './pill-mode'
import { PillStartButton } from './pill-start-button'
import { SessionButtons } from './session-buttons'
import type { Tide } from './use-tide-stack'

export function PillContent({ tide }: { tide: Tide }) {
  const { agenda, clicks, dictation, isOpen, levelRef, mode, now } = tide
  const status = getLiveStatus(mode)
  if (status) {
    return (
      <LivePillContent status={status} levelRef={levelRef}>
        {isOpen && (status === 'recording' || status === 'paused') && <SessionButtons tide={tide} />}
      </LivePillContent>
    )
  }
  if (mode === 'idle') {
    // No start button is offered where recording is impossible.
    if (agenda.status === 'cannotRecord') return null
    // Sessions are read once the agenda is ready; until then the label is built from null.
    const sessions = agenda.status === 'ready' ? agenda.sessions : null
    const name = isOpen ? t('widget.stack.start') : getStartAriaLabel(sessions, now)
    return <PillStartButton name={name} isOpen={isOpen} />
  }
  // The click handler for finishing comes from the tide, like the sound level.
  return <DictationPillContent dictation={dictation} levelRef={levelRef} onFinish={clicks.finishDictation} />
}
