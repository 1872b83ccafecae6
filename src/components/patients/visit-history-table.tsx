/*
 * Lists a patient's visits in a table whose rows open the visit when pressed. Rows keep the order
 * in which `visits` arrives. The width of the container around the table, not of the window,
 * decides which columns are shown, and the user's role decides whether there is one for who
 * recorded the visit. The last cell holds the actions of the row and keeps its clicks from
 * reaching the row.
 */
import { useNavigate } from '@tanstack/react-router'
import { Table } from '@/components/kit/data/table'
import { VisitStatusBadge } from '@/components/visit-header/visit-status-badge'
import { getVisitLink } from '@/components/visits-list/visit-link'
import { t } from '@/i18n'
import { formatDate, formatDurationHoursMinutes } from '@/i18n/dates'
import { useUserRole } from '@/services/teams'
import { lengthOfVisit, type Visit } from '@/services/visits'
import { formatClockTime } from '@/utils/times/clock-time'
import { VisitHistoryActions } from './visit-history-actions'
import { VISIT_TYPE_NAME } from './visit-type-name'

const FROM_MEDIUM = 'hidden @md:table-cell'
/**
 * Wider than `FROM_MEDIUM`: as the table narrows, the type goes before the duration. Date, status
 * and actions have no such class and always stay.
 */
const FROM_LARGE = 'hidden @xl:table-cell'
/**
 * The first columns to go, template and recorder. In a container of 40rem, with Tailwind's default
 * sizes, type and duration show while these two are hidden.
 */
const FROM_WIDE = 'hidden @4xl:table-cell'

/** The visits of one patient. Columns come as there is room: the table also stands in columns and beside the assistant. */
export function VisitHistoryTable({ visits }: { visits: Visit[] }) {
  // Used by the press on a row. The arrow in the last cell is a link of its own to the same place,
  // which gives keyboard users a way there.
  const navigate = useNavigate()
  // Without a role in a team, the column for who recorded a visit is left out. Head and cell both
  // check this, and have to agree.
  const isInTeam = useUserRole().role !== null
  // The container has to be an element around the table, as container queries measure an ancestor.
  // A missing type, template or recorder shows a dash, so that the cell does not look unloaded.
  return (
    <div className="@container">
      <Table.Root>
        <Table.Header variant="list">
          <Table.Row>
            <Table.Head>{t('patients.columns.date')}</Table.Head>
            <Table.Head className={FROM_LARGE}>{t('patients.columns.type')}</Table.Head>
            <Table.Head className={FROM_MEDIUM}>{t('patients.columns.duration')}</Table.Head>
            <Table.Head className={FROM_WIDE}>{t('patients.columns.template')}</Table.Head>
            {isInTeam && <Table.Head className={FROM_WIDE}>{t('patients.columns.recordedBy')}</Table.Head>}
            <Table.Head>{t('patients.columns.status')}</Table.Head>
            <Table.Head>
              <span className="sr-only">{t('patients.columns.actions')}</span>
            </Table.Head>
          </Table.Row>
        </Table.Header>
        <Table.Body>
          {visits.map((visit) => (
            <Table.Row
              key={visit.id}
              isInteractive
              className="h-16"
              onClick={() => void navigate(getVisitLink(visit))}
            >
              <Table.Cell className="w-full">
                <div className="font-semibold whitespace-nowrap">{formatDate(visit.startDate)}</div>
                {/* Takes the room that the date has. */}
                <div className="ph-no-capture w-0 min-w-full truncate text-xs text-base-foreground-placeholder">
                  {formatClockTime(new Date(visit.startDate))}
                  {visit.name && (
                    <>
                      {' · '}
                      <bdi>{visit.name}</bdi>
                    </>
                  )}
                </div>
              </Table.Cell>
              <Table.Cell className={FROM_LARGE}>
                {visit.visitType ? t(VISIT_TYPE_NAME[visit.visitType]) : '—'}
              </Table.Cell>
              <Table.Cell className={FROM_MEDIUM}>
                {formatDurationHoursMinutes(lengthOfVisit(visit))}
              </Table.Cell>
              <Table.Cell className={FROM_WIDE}>{visit.noteTemplate?.name ?? '—'}</Table.Cell>
              {isInTeam && <Table.Cell className={FROM_WIDE}>{visit.recordedBy?.name ?? '—'}</Table.Cell>}
              <Table.Cell>
                <VisitStatusBadge visit={visit} />
              </Table.Cell>
              {/* What is pressed here, or in a dialog opened from here, is not a press on the row. */}
              <Table.Cell className="cursor-auto text-right" onClick={(event) => event.stopPropagation()}>
                <VisitHistoryActions visit={visit} />
              </Table.Cell>
            </Table.Row>
          ))}
        </Table.Body>
      </Table.Root>
    </div>
  )
}
