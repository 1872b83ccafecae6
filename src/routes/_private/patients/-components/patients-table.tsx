import { Link } from '@tanstack/react-router'
import { cn } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { Table } from '@/components/kit/data/table'
import { PatientSessionsCountChip } from '@/components/patients/patient-sessions-count'
import { t } from '@/i18n'
import { formatPatientName, type Patient } from '@/services/patients'
import { LastSessionCell, PatientAgeCell, PatientCreatorLabel } from './patient-facts'
import type { PatientSort } from './patients-search'
import { SortableHeader } from './sortable-header'

const WIDE_ONLY = 'hidden @4xl/page:table-cell'

type PatientsTableProps = {
  patients: readonly Patient[]
  sort: PatientSort
  onSortChange: (sort: PatientSort) => void
  /** For those who share their patients with a team. */
  showCreator: boolean
}

export function PatientsTable({ patients, sort, onSortChange, showCreator }: PatientsTableProps) {
  const sorting = { sort, onSortChange }
  return (
    <Table.Root
      containerClassName="ph-no-capture @container hidden @xl/page:block"
      // On a tablet the other columns take the room that they need, and the name has the rest.
      className="@4xl/page:table-fixed @max-4xl/page:[&_:is(td,th>button)]:px-2"
    >
      <Table.Header variant="list" isSticky>
        <Table.Row>
          <SortableHeader
            {...sorting}
            column="name"
            label={t('patients.list.columns.patient')}
            className={cn('w-full @4xl/page:w-2/5', showCreator && '@4xl/page:w-1/3')}
          />
          <SortableHeader {...sorting} column="age" label={t('patients.list.columns.age')} />
          <SortableHeader {...sorting} column="sessions" label={t('patients.list.columns.sessions')} />
          {showCreator && (
            <Table.Head className={WIDE_ONLY}>{t('patients.list.columns.createdBy')}</Table.Head>
          )}
          <SortableHeader {...sorting} column="date" label={t('patients.list.columns.lastSession')} />
          <Table.Head className="w-12">
            <span className="sr-only">{t('patients.columns.actions')}</span>
          </Table.Head>
        </Table.Row>
      </Table.Header>
      <Table.Body>
        {patients.map((patient) => (
          <PatientRow key={patient.id} patient={patient} showCreator={showCreator} />
        ))}
      </Table.Body>
    </Table.Root>
  )
}

const PatientRow = ({ patient, showCreator }: { patient: Patient; showCreator: boolean }) => (
  <Table.Row isInteractive className="h-16">
    {/* Patients may differ in the end of their names alone. */}
    <Table.Cell className="relative max-w-0 whitespace-normal">
      <Link
        to="/patients/$patientId"
        params={{ patientId: patient.id }}
        className="line-clamp-2 font-semibold wrap-anywhere covers-row"
      >
        {formatPatientName(patient)}
      </Link>
    </Table.Cell>
    <Table.Cell className="text-base-foreground-muted">
      <PatientAgeCell patient={patient} />
    </Table.Cell>
    <Table.Cell>
      <PatientSessionsCountChip count={patient.visitsCount} />
    </Table.Cell>
    {showCreator && (
      <Table.Cell className={cn('truncate text-base-foreground-muted', WIDE_ONLY)}>
        <PatientCreatorLabel patient={patient} />
      </Table.Cell>
    )}
    <Table.Cell>
      <LastSessionCell patient={patient} />
    </Table.Cell>
    <Table.Cell>
      <Icons.ChevronRight aria-hidden className="text-base-foreground-placeholder" />
    </Table.Cell>
  </Table.Row>
)
