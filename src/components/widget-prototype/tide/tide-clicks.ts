/*
 * Turns clicks into requests to the parent through props and into changes of the stack's own
 * hover, label and anchor state. It is a plain function, so its handlers see the values they were
 * made with. A click that opens a sheet moves the anchor to its button first, and closeSheet later
 * gives the focus back through the same anchor.
 */
import type { AgendaSession } from '../agenda/agenda-sessions'
import type { useTideDock } from '../dock/use-tide-dock'
import type { PillMode } from './pill-mode'
import type { TideStackProps } from './tide-stack-props'
import type { useSheetAnchor } from './use-sheet-anchor'
import type { PinnedSheet, useTideHover } from './use-tide-hover'
import type { useTideLabel } from './use-tide-label'

type TideClicksOptions = {
  props: TideStackProps
  mode: PillMode
  /**
   * The notes are no pinned sheet: the parent opens and closes them, so closeSheet has to ask it.
   */
  sheet: PinnedSheet | 'prepNotes' | null
  hover: ReturnType<typeof useTideHover>
  labels: ReturnType<typeof useTideLabel>
  dock: ReturnType<typeof useTideDock>
  anchor: ReturnType<typeof useSheetAnchor>
}

/** What the clicks on the stack do. */
export function tideClicks({ props, mode, sheet, hover, labels, dock, anchor }: TideClicksOptions) {
  const { agenda, session, isEnding } = props
  const isUpdateRequired = agenda.status === 'updateRequired'

  /** Instead of what cannot be done: the agenda says why. */
  const explainOn = (button: HTMLElement) => {
    anchor.moveTo(button)
    hover.pin('agenda')
  }

  return {
    pill: (pill: HTMLElement) => {
      // The browser can send a click after a drag's release too; that one must not start or open
      // anything.
      if (dock.consumeDragClick()) return
      // Modes without a branch here, such as 'starting' or 'handsFree', ignore the click.
      if (mode === 'idle' && (isUpdateRequired || agenda.status === 'cannotRecord')) {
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
      // 'cannotRecord' stops the pill but not a dictation.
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
      anchor.moveTo(button)
      // Read before the toggle, so that only opening is reported: two clicks ask for the sessions
      // once.
      if (hover.pinned !== 'agenda') props.onOpenSessions()
      hover.toggle('agenda')
    },
    prep: (button: HTMLElement) => {
      anchor.moveTo(button)
      hover.settle()
      props.onTogglePrep()
    },
    togglePause: () => {
      hover.settle()
      if (session.status !== 'idle') props.onTogglePause(session.status)
    },
    end: (button: HTMLElement) => {
      anchor.moveTo(button)
      hover.toggle('endConfirmation')
    },
    startSession: (chosen: AgendaSession) => {
      props.onStartSession(chosen)
      hover.fold()
    },
    /** The keyboard closes a sheet by this. */
    closeSheet: () => {
      if (sheet === null) return
      if (sheet === 'prepNotes') props.onTogglePrep()
      hover.settle()
      hover.enter() // the button that gets the focus must stay
      anchor.focusOpener()
    },
    confirmEnd: () => {
      // Without a session there is no visitId to end, and an end on its way isn't asked for again.
      if (session.status === 'idle' || isEnding) return
      props.onEndSession(session.visitId)
      hover.fold()
    },
  }
}
