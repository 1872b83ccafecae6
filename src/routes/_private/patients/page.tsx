import { useState } from 'react'
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { MobileStickyAction, mobileStickyActionOffset } from '@/components/kit/actions/mobile-sticky-action'
import { PageHeader } from '@/components/kit/data/page-header'
import { Pagination } from '@/components/kit/data/pagination'
import { Icons } from '@/components/kit/foundations/icons'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { ListSkeleton } from '@/components/lists/list-skeleton'
import { LIST_STATE, shouldShowPagination } from '@/components/lists/list-state'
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
  const { patients, listState, emptyReason, search, page, paging, changePage } = list
  if (listState === LIST_STATE.Loading) {
    return <ListSkeleton label={t('patients.list.loading')} rowCount={PATIENTS_SKELETON_ROWS} />
  }
  if (listState === LIST_STATE.Error) {
    return (
      <p role="alert" className="grid grow place-items-center text-sm text-base-foreground-muted">
        {t('common.requestError')}
      </p>
    )
  }
  if (emptyReason) {
    return (
      <PatientsEmptyState
        reason={emptyReason}
        onCreatePatient={onCreatePatient}
        onShowAllPatients={() => search.changeSearch({ scope: undefined })}
      />
    )
  }
  const isTable = search.view === 'list'
  return (
    <>
      <ul
        className={cn(
          'grid grid-cols-[minmax(0,1fr)] gap-3',
          isTable ? 'md:hidden' : 'sm:grid-cols-2 xl:grid-cols-3',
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
      {shouldShowPagination({ listState, totalPages: paging.totalPages }) && (
        <Pagination page={page} {...paging} onPageChange={(next) => changePage({ pageIndex: next - 1 })} />
      )}
    </>
  )
}
