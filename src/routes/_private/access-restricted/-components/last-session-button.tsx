import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { readRecordedVisit, rememberRecordedVisit } from '@/services/agreements'
import { useActiveVisit } from '@/services/visits'

/** The way back to a session that was open when the agreement ran out, also from a tab that has not recorded it. */
export function LastSessionButton() {
  const { data: active } = useActiveVisit()
  const visitId = active?.id ?? readRecordedVisit()
  if (visitId === null) return null
  return (
    <Button variant="secondary" asChild>
      <Link
        // One that is over opens on its record from there.
        to="/visits/$visitId/session"
        params={{ visitId: String(visitId) }}
        // Its pages are the only ones that are still open.
        onClick={() => rememberRecordedVisit(visitId)}
      >
        {t('access.blocked.lastSession')}
      </Link>
    </Button>
  )
}
