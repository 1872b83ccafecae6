/*
 * Gives a visit's row its dropdown menu: the leading action, patient entries handed in from
 * outside, and an entry that opens the trash dialog. The plain menu holds the trash state and
 * connects the session start. The variant with a patient link wraps it, builds the patient entries
 * with hooks and renders their dialogs next to the menu.
 */
import { useState, type ReactNode } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { useSessionStart } from '@/components/start-session/session-start'
import { TrashVisitDialog } from '@/components/visit/trash-visit-dialog'
import { usePatientLinkDialog } from '@/components/visit-header/patient-link-dialog'
import { useVisitPatientMenuItems } from '@/components/visit-header/visit-patient-menu'
import { t } from '@/i18n'
import { formatPatientName } from '@/services/patients'
import { ownsRecord, useUserRole } from '@/services/teams'
import { isPendingOrCompletedVisit, type Visit } from '@/services/visits'
import { VisitRowActions } from './visit-row-actions'

type VisitRowMenuProps = { visit: Visit; visitTitle: string; patientItems?: ReactNode }

export function VisitRowMenu({ visit, visitTitle, patientItems }: VisitRowMenuProps) {
  // Decides two things: whether the leading entry may count the viewer as recorder, and, together
  // with the visit's status, whether trashing is offered.
  const isRecorder = ownsRecord(useUserRole(), visit)
  // Kept here, with the dialog rendered outside the menu's content, so that the dialog does not
  // depend on the menu staying open.
  const [isTrashing, setTrashing] = useState(false)
  // When `startSession` is null, the `&&` below passes that null on as `onStart`, and the leading
  // entry then treats the viewer as unable to record.
  const { startSession, isStartingThis } = useSessionStart()
  return (
    <>
      <DropdownMenu.Root modal={false}>
        <DropdownMenu.Trigger asChild>
          <IconButton
            size="sm"
            icon={
              isStartingThis ? <Icons.LoaderCircle className="animate-spin" /> : <Icons.EllipsisVertical />
            }
            aria-label={t('visits.actions.rowMenu', { title: visitTitle })}
          />
        </DropdownMenu.Trigger>
        <DropdownMenu.Content align="end" density="compact">
          <VisitRowActions
            visit={visit}
            isRecorder={isRecorder}
            onStart={
              startSession && (() => void startSession({ visitId: visit.id, visitType: visit.visitType }))
            }
          />
          {patientItems}
          {isRecorder && isPendingOrCompletedVisit(visit) && (
            <>
              <DropdownMenu.Separator />
              <DropdownMenu.Item variant="destructive" onSelect={() => setTrashing(true)}>
                <Icons.Trash2 />
                {t('visits.actions.trash')}
              </DropdownMenu.Item>
            </>
          )}
        </DropdownMenu.Content>
      </DropdownMenu.Root>
      <TrashVisitDialog
        visitId={visit.id}
        sessionTitle={visitTitle}
        isOpen={isTrashing}
        onClose={() => setTrashing(false)}
      />
    </>
  )
}

/**
 * A component of its own because hooks cannot be called conditionally: the patient hooks run just
 * for rows that mount this variant. Rows without patient entries use the plain menu directly.
 */
export function VisitRowMenuWithPatientLink({ visit, visitTitle }: Omit<VisitRowMenuProps, 'patientItems'>) {
  const { openPatientLinkDialog, surface } = usePatientLinkDialog()
  const { items, dialogs } = useVisitPatientMenuItems({
    visitId: visit.id,
    patientName: formatPatientName(visit.patient),
    surface,
    // The second argument is true when the visit already has a patient and false when none is
    // linked yet.
    onChangePatient: () => openPatientLinkDialog(visit.id, visit.patient !== null),
  })
  return (
    <>
      <VisitRowMenu visit={visit} visitTitle={visitTitle} patientItems={items} />
      {dialogs}
    </>
  )
}
