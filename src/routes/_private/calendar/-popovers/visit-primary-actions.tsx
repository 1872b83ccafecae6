import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { useSessionStart } from '@/components/start-session/session-start'
import { getVisitLink } from '@/components/visits-list/visit-link'
import { useNow } from '@/hooks/use-now'
import { t } from '@/i18n'
import { visitActionOf, type Visit } from '@/services/visits'

const CLOCK_TICK_MS = 10_000

type VisitPrimaryActionsProps = { visit: Visit; size?: 'sm' }

/** A session that is due can be prepared and started; any other is opened. */
export function VisitPrimaryActions({ visit, size }: VisitPrimaryActionsProps) {
  const { startSession, isStarting, isStartingThis } = useSessionStart()
  const action = visitActionOf(visit, true, useNow(CLOCK_TICK_MS))
  if (!startSession || action !== 'start') {
    return (
      <Button size={size} asChild>
        <Link {...getVisitLink(visit)}>
          {t(action === 'openNote' ? 'visits.actions.openNote' : 'visits.actions.openSession')}
        </Link>
      </Button>
    )
  }
  return (
    <div className="grid grid-cols-2 gap-2">
      <Button variant="secondary" size={size} PrefixIcon={<Icons.StickyNote />} asChild>
        <Link {...getVisitLink(visit)}>{t('visits.prepNotes.action')}</Link>
      </Button>
      <Button
        size={size}
        disabled={isStarting}
        isLoading={isStartingThis}
        onClick={() => void startSession({ visitId: visit.id, visitType: visit.visitType })}
      >
        {t('visits.startVisit')}
      </Button>
    </div>
  )
}
