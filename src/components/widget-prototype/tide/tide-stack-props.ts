/*
 * Describes the stack's contract with its parent: state comes in as props, wishes go out as
 * callbacks, and the parent decides on them.
 */
import type { ReactNode, RefObject } from 'react'
import type { AgendaSession } from '../agenda/agenda-sessions'
import type { AgendaState } from '../agenda/agenda-state'
import type { CalendarNotice } from '../agenda/use-widget-calendar-notice'
import type { CardContext } from './card-context'
import type { WidgetActivity } from './pill-mode'

/** What the stack shows, and what it can ask for. */
export type TideStackProps = WidgetActivity & {
  agenda: AgendaState
  calendarNotice: CalendarNotice | null
  /**
   * A ref, so that a new level causes no render.
   */
  levelRef: RefObject<number>
  now: Date
  prepNotes: string
  isPrepOpen: boolean
  onEndSession: (visitId: number) => void
  onOpenApp: () => void
  onOpenSessions: () => void
  onStartInstantSession: () => void
  onStartSession: (session: AgendaSession) => void
  onToggleDictation: () => void
  onTogglePause: (status: 'recording' | 'paused') => void
  /**
   * Only a wish; whether the notes are open comes back as isPrepOpen.
   */
  onTogglePrep: () => void
  renderNotifications: (context: CardContext) => ReactNode
}
