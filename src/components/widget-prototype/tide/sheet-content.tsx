/*
 * Picks the content of the open sheet and wires it to the stack's clicks, the agenda being what is
 * left after the two other kinds.
 */
import { AgendaView } from '../agenda/agenda-view'
import { EndSessionConfirm } from '../agenda/end-session-confirm'
import { PrepNotesPanel } from '../agenda/prep-notes-panel'
import type { Tide } from './use-tide-stack'

type SheetContentProps = { tide: Tide; sheet: NonNullable<Tide['sheet']> }

export function SheetContent({ tide, sheet }: SheetContentProps) {
  const { clicks, hover } = tide
  // Cancelling only folds the sheet; the request to end goes out through confirmEnd.
  if (sheet === 'endConfirmation')
    return <EndSessionConfirm onCancel={hover.fold} onConfirm={clicks.confirmEnd} />
  if (sheet === 'prepNotes') return <PrepNotesPanel notes={tide.prepNotes} />
  return (
    <AgendaView
      agenda={tide.agenda}
      calendarNotice={tide.calendarNotice}
      isSessionLive={tide.session.status !== 'idle'}
      isPending={tide.isStarting || tide.isEnding}
      now={tide.now}
      onStart={clicks.startSession}
    />
  )
}
