/*
 * Draws a visit as an open or a trashed row by filling the slots of the shared frame. An open row
 * links its title to the visit and chooses its patient control and menu by what the viewer may
 * edit. A trashed row has a plain title and a restore button. Both fall back to the untitled text
 * when the name is empty.
 */
import { Link } from '@tanstack/react-router'
import { cn } from 'tailwind-variants'
import { VisitStatusBadge } from '@/components/visit-header/visit-status-badge'
import { getVisitTitle } from '@/components/visit-header/visit-title'
import { t } from '@/i18n'
import { canEditVisitDetails, ownsRecord, useUserRole } from '@/services/teams'
import type { Visit } from '@/services/visits'
import { RestoreVisitButton, TrashDaysRemainingBadge, TrashedPatientName } from './trashed-visit'
import { getVisitLink } from './visit-link'
import { LinkPatientButton, VisitPatientName } from './visit-patient-name'
import { VisitRowFrame } from './visit-row-frame'
import { VisitRowMenu, VisitRowMenuWithPatientLink } from './visit-row-menu'

type VisitRowProps = { visit: Visit; showPatient?: boolean; trashed?: boolean }

/**
 * Choosing between two components, rather than branching inside one, keeps the open row's hooks
 * from running for a trashed visit.
 */
export function VisitRow({ trashed = false, ...props }: VisitRowProps) {
  return trashed ? <TrashedRow {...props} /> : <OpenRow {...props} />
}

function OpenRow({ visit, showPatient = true }: VisitRowProps) {
  const visitTitle = getVisitTitle(visit)
  // Serves the edit check and, further down, the clinician's name, which is passed on just for
  // records the viewer does not own.
  const viewer = useUserRole()
  const canEditPatient = canEditVisitDetails(viewer, visit)
  // An editable visit without a patient id gets the plain menu, with `LinkPatientButton` in the
  // patient slot if that slot is shown.
  const hasPatientItems = showPatient && canEditPatient && visit.patientId !== null
  // When the choice flips, for instance once a patient is linked, React mounts the other
  // component, so an open menu or dialog starts afresh.
  const Menu = hasPatientItems ? VisitRowMenuWithPatientLink : VisitRowMenu
  const Patient = canEditPatient ? LinkPatientButton : VisitPatientName
  return (
    <VisitRowFrame
      startDate={visit.startDate}
      isUntitled={!visit.name}
      clinicianName={ownsRecord(viewer, visit) ? null : visit.recordedBy?.name}
      renderTitle={(className) => (
        <Link {...getVisitLink(visit)} title={visitTitle} className={className}>
          {visit.name || t('visits.untitledSession')}
        </Link>
      )}
      patient={showPatient && <Patient visit={visit} visitTitle={visitTitle} />}
      badge={<VisitStatusBadge visit={visit} />}
      action={<Menu visit={visit} visitTitle={visitTitle} />}
    />
  )
}

/**
 * `after:hidden` takes away the covering layer that the frame's title class brings, since there is
 * no link here for it to enlarge.
 */
const TrashedRow = ({ visit, showPatient = true }: VisitRowProps) => (
  <VisitRowFrame
    trashed
    startDate={visit.startDate}
    isUntitled={!visit.name}
    renderTitle={(className) => (
      <span className={cn(className, 'after:hidden')}>{visit.name || t('visits.untitledSession')}</span>
    )}
    patient={showPatient && <TrashedPatientName visit={visit} />}
    badge={visit.trashedAt && <TrashDaysRemainingBadge trashedAt={visit.trashedAt} />}
    action={<RestoreVisitButton visit={visit} />}
  />
)
