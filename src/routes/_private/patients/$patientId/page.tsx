import { getRouteApi } from '@tanstack/react-router'
import { PageBackButton } from '@/components/frame/page-back-button'
import { PageErrorState } from '@/components/frame/page-error-state'
import { Skeleton } from '@/components/kit/status/skeleton'
import { ClosedPatient } from '@/components/patients/closed-patient'
import { t } from '@/i18n'
import { isClosedPatientError, usePatient } from '@/services/patients'
import { PatientRecord } from './-components/patient-record'

const route = getRouteApi('/_private/patients/$patientId')

export function PatientPage() {
  const { patientId } = route.useParams()
  const { data: patient, isPending, error, refetch } = usePatient(patientId)
  if (patient) return <PatientRecord key={patientId} patient={patient} />
  if (isPending) return <PatientPageSkeleton />
  if (isClosedPatientError(error)) return <ClosedPatient error={error} />
  return <PageErrorState message={t('common.requestError')} onRetry={() => void refetch()} />
}

const PatientPageSkeleton = () => (
  <div role="status" aria-busy aria-label={t('patients.list.loading')} className="flex grow flex-col">
    <div className="flex items-center gap-3 border-b border-base-border px-4 py-3 md:px-8">
      <PageBackButton />
      <span aria-hidden className="h-7 w-px bg-base-border" />
      <div className="grid gap-2">
        <Skeleton className="h-3 w-24" />
        <Skeleton className="h-5 w-48" />
      </div>
    </div>
    <div className="flex grow p-4 md:px-8">
      <Skeleton className="min-h-80 grow rounded-xl" />
    </div>
  </div>
)
