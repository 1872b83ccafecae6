import { Link } from '@tanstack/react-router'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { useSessionStart } from '@/components/start-session/session-start'
import { useNow } from '@/hooks/use-now'
import { t } from '@/i18n'
import type { Visit } from '@/services/visits'
import { ROW_ACTION_LABEL, rowActionOf, type RowAction } from './row-action'
import { getVisitLink } from './visit-link'

const ICON: Record<RowAction, typeof Icons.Play> = {
  openNote: Icons.FileText,
  resumeSession: Icons.Play,
  goToSession: Icons.ArrowRight,
  start: Icons.Play,
  openSession: Icons.ArrowRight,
}

const CLOCK_TICK_MS = 10_000

type VisitRowActionsProps = { visit: Visit; isRecorder: boolean; onStart: () => void }

/** What the menu of a visit begins with. */
export function VisitRowActions({ visit, isRecorder, onStart }: VisitRowActionsProps) {
  const { isStarting } = useSessionStart()
  const action = rowActionOf(visit, isRecorder, useNow(CLOCK_TICK_MS))
  const ActionIcon = ICON[action]
  const content = (
    <>
      <ActionIcon />
      {t(ROW_ACTION_LABEL[action])}
    </>
  )
  if (action === 'start') {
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
