import { useState } from 'react'
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { MobileStickyAction, mobileStickyActionOffset } from '@/components/kit/actions/mobile-sticky-action'
import { PageErrorState } from '@/components/frame/page-error-state'
import { PageHeader } from '@/components/kit/data/page-header'
import { Icons } from '@/components/kit/foundations/icons'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { ListSkeleton } from '@/components/lists/list-skeleton'
import { PagedList } from '@/components/lists/paged-list'
import { PatientFormDialog } from '@/components/patients/patient-form-dialog'
import { t } from '@/i18n'
import { formatPatientName } from '@/services/patients'
import { useClinicPatientAccess, useClinicTeam } from '@/services/teams'
import { PatientCard } from './-components/patient-card'
import { PatientsEmptyState } from './-components/patients-empty-state'
import { PatientsTable } from './-components/patients-table'
import { PatientsToolbar } from './-components/patients-toolbar'
import { usePatientsList } from './-components/use-patients-list'

const PATIENTS_SKELETON_ROWS = 10

export function PatientsPage() {
  const list = usePatientsList()
  const { data: access } = useClinicPatientAccess()
  const [isCreating, setCreating] = useState(false)
  const createPatient = () => setCreating(true)
  // The first-use screen offers the same button.
  const isActionHidden = list.emptyReason === 'no-patients-yet'
  return (
    <>
      <PageHeader
        layout="bordered"
        title={t('patients.title')}
        subtitle={<Subtitle />}
        action={
          <MobileStickyAction hiddenOnMobile={isActionHidden}>
            <Button PrefixIcon={<Icons.Plus />} onClick={createPatient}>
              {t('patients.create.button')}
            </Button>
          </MobileStickyAction>
        }
      />
      <div
        className={cn('flex grow flex-col gap-4 p-4 md:px-8', !isActionHidden && mobileStickyActionOffset)}
      >
        <PatientsToolbar search={list.search} canFilterScope={access?.seesEveryPatient === true} />
        <Patients list={list} onCreatePatient={createPatient} />
      </div>
      <PatientFormDialog
        open={isCreating}
        onClose={() => setCreating(false)}
        onPatientCreated={(patient) =>
          notifyToast('success', t('patients.create.success', { name: formatPatientName(patient) ?? '' }))
        }
      />
    </>
  )
}

function Subtitle() {
  const { data: team } = useClinicTeam()
  const { data: access } = useClinicPatientAccess()
  if (!team?.name) return t('patients.subtitle')
  return t(access?.seesEveryPatient ? 'patients.teamSubtitle' : 'patients.caseloadSubtitle', {
    teamName: team.name,
  })
}

type PatientsProps = { list: ReturnType<typeof usePatientsList>; onCreatePatient: () => void }

function Patients({ list, onCreatePatient }: PatientsProps) {
  const isInTeam = Boolean(useClinicTeam().data)
  const { items: patients, emptyReason, search } = list
  const isTable = search.view === 'list'
  return (
    <PagedList
      list={list}
      onPageChange={(next) => list.changePage({ pageIndex: next - 1 })}
      skeleton={<ListSkeleton label={t('patients.list.loading')} rowCount={PATIENTS_SKELETON_ROWS} />}
      error={<PageErrorState message={t('common.requestError')} {...list.retry} />}
      empty={
        emptyReason && (
          <PatientsEmptyState
            reason={emptyReason}
            onCreatePatient={onCreatePatient}
            onShowAllPatients={() => search.changeSearch({ scope: undefined })}
          />
        )
      }
    >
      <ul
        className={cn(
          'ph-no-capture grid grid-cols-[minmax(0,1fr)] gap-3',
          isTable ? '@xl/page:hidden' : 'sm:max-md:grid-cols-2 @xl/page:grid-cols-2 @5xl/page:grid-cols-3',
        )}
      >
        {patients.map((patient) => (
          <li key={patient.id}>
            <PatientCard patient={patient} />
          </li>
        ))}
      </ul>
      {isTable && (
        <PatientsTable
          patients={patients}
          sort={list.sort}
          onSortChange={list.changeSort}
          showCreator={isInTeam}
        />
      )}
    </PagedList>
  )
}
