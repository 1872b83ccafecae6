import { Link } from '@tanstack/react-router'
import { Table } from '@/components/kit/data/table'
import { getVisitTitle } from '@/components/visit-header/visit-title'
import { RestoreVisitButton, TrashedPatientName } from '@/components/visits-list/trashed-visit'
import { useNow } from '@/hooks/use-now'
import { t } from '@/i18n'
import { daysLeft, formatDate } from '@/i18n/dates'
import { formatPatientName } from '@/services/patients'
import type { Visit } from '@/services/visits'

export function TrashTable({ visits }: { visits: readonly Visit[] }) {
  const now = useNow()
  return (
    <Table.Root containerClassName="ph-no-capture" className="table-fixed">
      <Table.Header variant="list" isSticky>
        <Table.Row>
          <Table.Head>{t('trash.columns.session')}</Table.Head>
          <Table.Head>{t('trash.columns.patient')}</Table.Head>
          <Table.Head>{t('trash.columns.originalDate')}</Table.Head>
          <Table.Head>{t('trash.columns.daysRemaining')}</Table.Head>
          <Table.Head>
            <span className="sr-only">{t('trash.restore')}</span>
          </Table.Head>
        </Table.Row>
      </Table.Header>
      <Table.Body>
        {visits.map((visit) => (
          <Table.Row key={visit.id}>
            <Table.Cell className="truncate font-semibold">{getVisitTitle(visit)}</Table.Cell>
            <Table.Cell className="truncate">
              <TrashPatientCell visit={visit} />
            </Table.Cell>
            <Table.Cell>{formatDate(visit.startDate)}</Table.Cell>
            <Table.Cell>
              {visit.trashedAt ? t('trash.daysRemaining', { count: daysLeft(visit.trashedAt, now) }) : '—'}
            </Table.Cell>
            <Table.Cell className="text-right">
              <RestoreVisitButton visit={visit} />
            </Table.Cell>
          </Table.Row>
        ))}
      </Table.Body>
    </Table.Root>
  )
}

function TrashPatientCell({ visit }: { visit: Visit }) {
  const { patient, patientId } = visit
  if (!patient) return <TrashedPatientName visit={visit} />
  const name = formatPatientName(patient)
  if (patientId === null || patient.canOpen === false) return name
  return (
    <Link
      to="/patients/$patientId"
      params={{ patientId }}
      className="rounded-sm underline-offset-4 focus-ring hover:underline"
    >
      {name}
    </Link>
  )
}
