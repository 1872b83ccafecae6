import { Accordion } from '@/components/kit/data/accordion'
import { Button } from '@/components/kit/actions/button'
import { Skeleton } from '@/components/kit/status/skeleton'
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
  const { data, isError, refetch } = useVisitList({ filter: { patientId }, sort: '-start_date' })
  if (isError) {
    return (
      <div role="alert" className="flex flex-wrap items-center justify-between gap-3">
        {t('patients.sessions.error')}
        <Button size="sm" variant="secondary" onClick={() => void refetch()}>
          {t('visitNote.retry')}
        </Button>
      </div>
    )
  }
  if (!data) return <Skeleton className="h-32" />
  if (data.data.length === 0) return t('table.noResults')
  return <VisitHistoryTable visits={data.data} />
}
