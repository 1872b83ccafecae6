import { useState } from 'react'
import { Accordion } from '@/components/kit/data/accordion'
import { Skeleton } from '@/components/kit/status/skeleton'
import { ListError } from '@/components/lists/list-error'
import { PagedList } from '@/components/lists/paged-list'
import { usePagedList } from '@/components/lists/use-paged-list'
import { VisitHistoryTable } from '@/components/patients/visit-history-table'
import { t } from '@/i18n'
import { useVisitList } from '@/services/visits'

const ITEM = 'history'

export const PatientVisitHistory = ({ patientId }: { patientId: number }) => (
  <Accordion.Root
    type="single"
    collapsible
    defaultValue={ITEM}
    className="rounded-xl border border-base-border px-4 max-sm:px-3"
  >
    <Accordion.Item value={ITEM}>
      <Accordion.Header>
        <Accordion.Trigger>{t('patients.visitHistory')}</Accordion.Trigger>
      </Accordion.Header>
      <Accordion.Content>
        <Visits patientId={patientId} />
      </Accordion.Content>
    </Accordion.Item>
  </Accordion.Root>
)

function Visits({ patientId }: { patientId: number }) {
  const [page, setPage] = useState(1)
  const query = useVisitList({ filter: { patientId }, sort: '-start_date', page })
  const list = usePagedList({ query, page, onOutOfRange: () => setPage(1) })
  return (
    <PagedList
      list={list}
      onPageChange={setPage}
      hasCompactPaging
      skeleton={<Skeleton className="h-32" />}
      error={<ListError text={t('patients.sessions.error')} {...list.retry} />}
      empty={t('table.noResults')}
    >
      <VisitHistoryTable visits={list.items} />
    </PagedList>
  )
}
