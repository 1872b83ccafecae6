import { useNavigate } from '@tanstack/react-router'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Table } from '@/components/kit/data/table'
import { VisitStatusBadge } from '@/components/visit-header/visit-status-badge'
import { t } from '@/i18n'
import { formatDate, formatDurationHoursMinutes } from '@/i18n/dates'
import { useUserRole } from '@/services/teams'
import { VISIT_STATUS, VISIT_TYPE, type Visit } from '@/services/visits'

const TYPE_LABEL = {
  [VISIT_TYPE.InPerson]: 'patients.visitType.inPerson',
  [VISIT_TYPE.Telehealth]: 'patients.visitType.telehealth',
  [VISIT_TYPE.Dictation]: 'patients.visitType.dictation',
} as const

const WIDE_ONLY = 'max-md:hidden'
const NOT_ON_PHONES = 'max-sm:hidden'

/** A finished visit opens on its note, any other on its session. */
function useOpenVisit() {
  const navigate = useNavigate()
  return ({ id, status }: Visit) =>
    void navigate({
      to: status === VISIT_STATUS.Completed ? '/visits/$visitId' : '/visits/$visitId/session',
      params: { visitId: String(id) },
    })
}

/** The visits of one patient. */
export function VisitHistoryTable({ visits }: { visits: Visit[] }) {
  const openVisit = useOpenVisit()
  const isInTeam = useUserRole().role !== null
  return (
    <Table.Root>
      <Table.Header variant="list">
        <Table.Row>
          <Table.Head>{t('patients.columns.date')}</Table.Head>
          <Table.Head className={WIDE_ONLY}>{t('patients.columns.type')}</Table.Head>
          <Table.Head className={NOT_ON_PHONES}>{t('patients.columns.duration')}</Table.Head>
          <Table.Head className={WIDE_ONLY}>{t('patients.columns.template')}</Table.Head>
          {isInTeam && <Table.Head className={WIDE_ONLY}>{t('patients.columns.recordedBy')}</Table.Head>}
          <Table.Head>{t('patients.columns.status')}</Table.Head>
          <Table.Head>
            <span className="sr-only">{t('patients.columns.actions')}</span>
          </Table.Head>
        </Table.Row>
      </Table.Header>
      <Table.Body>
        {visits.map((visit) => (
          <Table.Row key={visit.id} isInteractive className="h-16" onClick={() => openVisit(visit)}>
            <Table.Cell className="font-semibold">{formatDate(visit.startDate)}</Table.Cell>
            <Table.Cell className={WIDE_ONLY}>
              {visit.visitType ? t(TYPE_LABEL[visit.visitType]) : '—'}
            </Table.Cell>
            <Table.Cell className={NOT_ON_PHONES}>{formatDurationHoursMinutes(visit.duration)}</Table.Cell>
            <Table.Cell className={WIDE_ONLY}>{visit.noteTemplate?.name ?? '—'}</Table.Cell>
            {isInTeam && <Table.Cell className={WIDE_ONLY}>{visit.recordedBy?.name ?? '—'}</Table.Cell>}
            <Table.Cell>
              <VisitStatusBadge status={visit.status} />
            </Table.Cell>
            <Table.Cell className="text-right">
              <IconButton
                size="sm"
                icon={<Icons.ArrowRight />}
                aria-label={t(
                  visit.status === VISIT_STATUS.Completed
                    ? 'visits.actions.openNote'
                    : 'visits.actions.openSession',
                )}
              />
            </Table.Cell>
          </Table.Row>
        ))}
      </Table.Body>
    </Table.Root>
  )
}
