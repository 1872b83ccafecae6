import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { LinkPatientDialog } from '@/components/visit-header/link-patient-dialog'
import { VisitPatientChip } from '@/components/visit-header/visit-patient-chip'
import { t } from '@/i18n'
import type { VisitDetail } from '@/services/visits'

const SURFACE = 'session_header'

type VisitPatientProps = { visit: VisitDetail; canEditPatient: boolean }

/** Whose visit it is, or the way to say so. */
export function VisitPatient({ visit, canEditPatient }: VisitPatientProps) {
  const [isLinking, setLinking] = useState(false)
  if (visit.patientId !== null) {
    return <VisitPatientChip visit={visit} surface={SURFACE} canEditPatient={canEditPatient} />
  }
  if (!canEditPatient) {
    return (
      <span className="text-sm text-base-foreground-placeholder">
        {t('visitDetail.sessionInfo.noPatient')}
      </span>
    )
  }
  return (
    <>
      <Button
        variant="chip"
        size="xs"
        PrefixIcon={<Icons.Link />}
        className="print:hidden"
        onClick={() => setLinking(true)}
      >
        {t('visitDetail.sessionInfo.linkPatient')}
      </Button>
      {isLinking && (
        <LinkPatientDialog visitId={visit.id} surface={SURFACE} onClose={() => setLinking(false)} />
      )}
    </>
  )
}
