import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { formatBirth } from '@/components/patients/patient-age'
import { formatSessionsCount } from '@/components/patients/patient-sessions-count'
import { t } from '@/i18n'
import { formatPatientName, type Patient } from '@/services/patients'
import { LastSessionCell, PatientCreatorLabel } from './patient-facts'

export const PatientCard = ({ patient }: { patient: Patient }) => (
  <Link
    to="/patients/$patientId"
    params={{ patientId: patient.id }}
    className="grid grid-cols-[minmax(0,1fr)] gap-3 rounded-xl border border-base-border bg-base-background p-4 text-sm shadow-sm transition-colors focus-ring hover:bg-base-background-hover"
  >
    <span className="grid grid-cols-[minmax(0,1fr)] gap-0.5">
      <span className="flex items-center justify-between gap-2">
        <span className="line-clamp-2 text-base font-semibold wrap-anywhere">
          {formatPatientName(patient)}
        </span>
        <Icons.ChevronRight aria-hidden className="shrink-0 text-base-foreground-placeholder" />
      </span>
      <span className="text-base-foreground-muted">
        {[formatBirth(patient.dateOfBirth), formatSessionsCount(patient.visitsCount)]
          .filter(Boolean)
          .join(' · ')}
      </span>
    </span>
    <Fact label={t('patients.list.columns.lastSession')}>
      <LastSessionCell isInline patient={patient} />
    </Fact>
    <Fact label={t('patients.list.columns.createdBy')}>
      <PatientCreatorLabel patient={patient} />
    </Fact>
  </Link>
)

const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <span className="flex justify-between gap-3">
    <span className="shrink-0 text-base-foreground-placeholder">{label}</span>
    <span className="min-w-0 text-right wrap-anywhere">{children}</span>
  </span>
)
