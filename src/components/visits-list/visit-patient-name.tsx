import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { usePatientLinkDialog } from '@/components/visit-header/patient-link-dialog'
import { t } from '@/i18n'
import { formatPatientName } from '@/services/patients'
import type { Visit } from '@/services/visits'

type VisitPatientNameProps = { visit: Pick<Visit, 'patient' | 'patientId'>; fallback?: ReactNode }

export function VisitPatientName({ visit, fallback = null }: VisitPatientNameProps) {
  const name = formatPatientName(visit.patient)
  if (name) {
    return (
      <span
        data-slot="visit-patient-name"
        title={name}
        className="flex min-w-0 items-center gap-1.5 text-sm text-base-foreground-muted"
      >
        <Icons.User aria-hidden className="hidden size-4 shrink-0 @xl/page:block" />
        <span className="max-w-[min(10rem,40vw)] truncate @xl/page:max-w-56">{name}</span>
      </span>
    )
  }
  if (visit.patientId === null) return fallback
  return (
    <i data-slot="visit-patient-name" className="text-sm text-base-foreground-muted">
      {t('visitDetail.sessionInfo.patientDeleted')}
    </i>
  )
}

type LinkPatientButtonProps = { visit: Visit; visitTitle: string }

/** Whose visit it is, or the way to say so. */
export function LinkPatientButton({ visit, visitTitle }: LinkPatientButtonProps) {
  const { openPatientLinkDialog } = usePatientLinkDialog()
  if (visit.patientId !== null) return <VisitPatientName visit={visit} />
  return (
    <Button
      variant="tertiary"
      size="inline"
      PrefixIcon={<Icons.Link />}
      // Above the link that covers its row. A name stays below: many a session has no other, and is opened by it.
      className="relative text-sm"
      aria-label={t('home.patient.linkAriaLabel', { title: visitTitle })}
      onClick={() => openPatientLinkDialog(visit.id, false)}
    >
      {t('visitDetail.sessionInfo.linkPatient')}
    </Button>
  )
}
