import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { t } from '@/i18n'
import { findHistoryEntry, findNewPatient, findOffCareTeam, findOnCareTeam, patientMutations } from './api'
import {
  forgetPatient,
  refreshPatient,
  refreshPatientDetail,
  refreshPatientLists,
  showPatient,
} from './refresh'

type Extras<Name extends keyof typeof patientMutations> = MutationExtras<
  Awaited<ReturnType<(typeof patientMutations)[Name]>>,
  Parameters<(typeof patientMutations)[Name]>[0]
>

const showFailure = () => toast.error(t('common.requestError'))

export const useCreatePatient = () =>
  useDomainMutation(patientMutations.create, {
    find: findNewPatient,
    onSuccess: () => track(ANALYTICS_EVENT.PATIENT_ADDED),
    refresh: refreshPatientLists,
  })

export const useUpdatePatient = () =>
  useDomainMutation(patientMutations.update, {
    onSuccess: showPatient,
    refresh: ({ place }) => refreshPatient(place),
  })

export const useUpdatePatientMemory = () =>
  useDomainMutation(patientMutations.updateMemory, {
    onSuccess: showPatient,
    refresh: ({ place }) => refreshPatient(place),
  })

export const useDeletePatient = (extras?: Extras<'delete'>) =>
  useDomainMutation(
    patientMutations.delete,
    {
      onSuccess: (_, patientId) => forgetPatient(patientId),
      onError: (_, patientId) => {
        refreshPatient(patientId)
        showFailure()
      },
    },
    extras,
  )

export const useAddCareTeamMember = () =>
  useDomainMutation(patientMutations.addCareTeamMember, {
    find: findOnCareTeam,
    refresh: ({ patientId }) => refreshPatient(patientId),
  })

export const useRemoveCareTeamMember = (extras?: Extras<'removeCareTeamMember'>) =>
  useDomainMutation(
    patientMutations.removeCareTeamMember,
    {
      find: findOffCareTeam,
      onSuccess: (_, { patientId, losesAccess = false }) => losesAccess && forgetPatient(patientId),
      refresh: ({ patientId }) => refreshPatient(patientId),
    },
    extras,
  )

// Entries of the medical history travel inside the patient's record: a change ends when that has come anew.

export const useAddHistoryEntry = () =>
  useDomainMutation(patientMutations.addHistoryEntry, {
    find: findHistoryEntry,
    refresh: ({ patientId }) => refreshPatientDetail(patientId),
  })

export const useUpdateHistoryEntry = () =>
  useDomainMutation(patientMutations.updateHistoryEntry, {
    refresh: ({ place }) => refreshPatientDetail(place.patientId),
  })

export const useDeleteHistoryEntry = () =>
  useDomainMutation(patientMutations.deleteHistoryEntry, {
    refresh: ({ patientId }) => refreshPatientDetail(patientId),
    onError: showFailure,
  })
