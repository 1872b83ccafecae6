import type { ReactNode, RefObject } from 'react'
import type { AgendaStatus } from '../session/session-actions'
import type { CardContext } from './card-context'
import type { WidgetActivity } from './pill-mode'

/** What the stack shows, and what it can ask for. */
export type TideStackProps = WidgetActivity & {
  agenda: { status: AgendaStatus }
  levelRef: RefObject<number>
  now: Date
  prepNotes: string
  isPrepOpen: boolean
  onEndSession: (visitId: number) => void
  onOpenApp: () => void
  onOpenSessions: () => void
  onStartInstantSession: () => void
  onToggleDictation: () => void
  onTogglePause: (status: 'recording' | 'paused') => void
  onTogglePrep: () => void
  renderNotifications: (context: CardContext) => ReactNode
}
