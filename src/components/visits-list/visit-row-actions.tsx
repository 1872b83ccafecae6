/*
 * Renders the leading entry of a visit's row menu. The visit, the viewer's ability to record and
 * the current time together pick an action; the action picks icon and label, and the entry either
 * calls back to start a session or links to the visit.
 */
import { Link } from '@tanstack/react-router'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { useSessionStart } from '@/components/start-session/session-start'
import { useNow } from '@/hooks/use-now'
import { t, type TextKey } from '@/i18n'
import { visitActionOf, type Visit, type VisitAction } from '@/services/visits'
import { getVisitLink } from './visit-link'

/**
 * Typed as a full Record, so a new action does not compile until it has an icon and a label here.
 */
const LOOK: Record<VisitAction, { icon: typeof Icons.Play; label: TextKey }> = {
  openNote: { icon: Icons.FileText, label: 'visits.actions.openNote' },
  resumeSession: { icon: Icons.Play, label: 'visits.actions.resumeSession' },
  goToSession: { icon: Icons.ArrowRight, label: 'visits.actions.goToSession' },
  start: { icon: Icons.Play, label: 'visits.startVisit' },
  openSession: { icon: Icons.ArrowRight, label: 'visits.actions.openSession' },
}

const CLOCK_TICK_MS = 10_000

type VisitRowActionsProps = { visit: Visit; isRecorder: boolean; onStart: (() => void) | null }

/** What the menu of a visit begins with. */
export function VisitRowActions({ visit, isRecorder, onStart }: VisitRowActionsProps) {
  const { isStarting } = useSessionStart()
  // Owning the visit is not enough to count as able to record: without a start callback this
  // argument is false.
  const action = visitActionOf(visit, isRecorder && onStart !== null, useNow(CLOCK_TICK_MS))
  const look = LOOK[action]
  const content = (
    <>
      <look.icon />
      {t(look.label)}
    </>
  )
  // The second check narrows `onStart` for the type checker; other actions fall through to the
  // link.
  if (action === 'start' && onStart) {
    return (
      <DropdownMenu.Item disabled={isStarting} onSelect={onStart}>
        {content}
      </DropdownMenu.Item>
    )
  }
  return (
    <DropdownMenu.Item asChild>
      <Link {...getVisitLink(visit)}>{content}</Link>
    </DropdownMenu.Item>
  )
}
