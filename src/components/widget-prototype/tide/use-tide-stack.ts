import { useRef, useState } from 'react'
import type { AgendaSession } from '../agenda/agenda-sessions'
import type { DockEdge } from '../dock/dock-edges'
import { useTideDock } from '../dock/use-tide-dock'
import { getPillMode } from './pill-mode'
import type { TideStackProps } from './tide-stack-props'
import { useTideHover } from './use-tide-hover'
import { useTideLabel } from './use-tide-label'

export type Tide = ReturnType<typeof useTideStack>

/** What the stack shows, and what its clicks do. */
export function useTideStack(props: TideStackProps) {
  const { agenda, session, isEnding, prepNotes, isPrepOpen } = props
  const hover = useTideHover()
  const labels = useTideLabel()
  const dock = useTideDock(hover.settle)
  const stackRef = useRef<HTMLDivElement>(null)
  const openerRef = useRef<HTMLElement>(null)
  const [sheetAnchor, setSheetAnchor] = useState(0)

  const mode = getPillMode(props)
  const isLive = session.status !== 'idle'
  if (hover.pinned === 'endConfirmation' && !isLive) hover.settle()

  const hasPrep = isLive && prepNotes !== ''
  const isPrepShown = hasPrep && isPrepOpen && hover.pinned === null
  const sheet = hover.pinned ?? (isPrepShown ? 'prepNotes' : null)
  const isOpen = hover.isOpen && !dock.isDragging

  const anchorOn = (button: HTMLElement) => {
    openerRef.current = button
    if (stackRef.current) setSheetAnchor(middleAlong(dock.edge, button, stackRef.current))
  }

  /** Instead of what cannot be done before the update: the agenda says so. */
  const explainOn = (button: HTMLElement) => {
    anchorOn(button)
    hover.pin('agenda')
  }
  const isUpdateRequired = agenda.status === 'updateRequired'

  const clicks = {
    pill: (pill: HTMLElement) => {
      if (dock.consumeDragClick()) return
      if (mode === 'idle' && isUpdateRequired) {
        explainOn(pill)
      } else if (mode === 'idle') {
        hover.settle()
        props.onStartInstantSession()
      } else if (mode === 'recording' || mode === 'paused') {
        hover.settle()
        props.onOpenApp()
      }
    },
    dictate: (button: HTMLElement) => {
      if (isUpdateRequired) {
        explainOn(button)
        return
      }
      hover.settle()
      labels.hide('dictate')
      props.onToggleDictation()
    },
    finishDictation: () => {
      hover.settle()
      props.onToggleDictation()
    },
    upcoming: (button: HTMLElement) => {
      anchorOn(button)
      if (hover.pinned !== 'agenda') props.onOpenSessions()
      hover.toggle('agenda')
    },
    prep: (button: HTMLElement) => {
      anchorOn(button)
      hover.settle()
      props.onTogglePrep()
    },
    togglePause: () => {
      hover.settle()
      if (session.status !== 'idle') props.onTogglePause(session.status)
    },
    end: (button: HTMLElement) => {
      anchorOn(button)
      hover.toggle('endConfirmation')
    },
    startSession: (chosen: AgendaSession) => {
      props.onStartSession(chosen)
      hover.fold()
    },
    /** For the keyboard. */
    closeSheet: () => {
      if (sheet === null) return
      if (isPrepShown) props.onTogglePrep()
      hover.settle()
      hover.enter() // the button that gets the focus must stay
      openerRef.current?.focus()
    },
    confirmEnd: () => {
      if (session.status === 'idle' || isEnding) return
      props.onEndSession(session.visitId)
      hover.fold()
    },
  }

  return {
    ...props,
    clicks,
    dock,
    hasPrep,
    hover,
    isOpen,
    labels,
    mode,
    sheet,
    sheetAnchor,
    stackRef,
    visibleLabel: isOpen && sheet === null ? labels.active : null,
  }
}

function middleAlong(edge: DockEdge, button: HTMLElement, stack: HTMLElement) {
  const [inside, around] = [button.getBoundingClientRect(), stack.getBoundingClientRect()]
  return edge === 'bottom'
    ? inside.left + inside.width / 2 - around.left
    : inside.top + inside.height / 2 - around.top
}
