import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { t } from '@/i18n'
import { patientMutations } from './api'
import { forgetPatient, refreshPatient, refreshPatientDetail, refreshPatientLists } from './refresh'

type Extras<Name extends keyof typeof patientMutations> = MutationExtras<
  Awaited<ReturnType<(typeof patientMutations)[Name]>>,
  Parameters<(typeof patientMutations)[Name]>[0]
>

const showFailure = () => toast.error(t('common.requestError'))

export const useCreatePatient = () =>
  useDomainMutation(patientMutations.create, {
    onSuccess: () => {
      track(ANALYTICS_EVENT.PATIENT_ADDED)
      refreshPatientLists()
    },
  })

export const useUpdatePatient = () =>
  useDomainMutation(patientMutations.update, {
    onSuccess: (_, { patientId, data }) => refreshPatient(patientId, data),
  })

export const useUpdatePatientMemory = () =>
  useDomainMutation(patientMutations.updateMemory, {
    onSuccess: (_, { patientId, data }) => refreshPatient(patientId, data),
  })

export const useDeletePatient = (extras?: Extras<'delete'>) =>
  useDomainMutation(
    patientMutations.delete,
    { onSuccess: (_, patientId) => forgetPatient(patientId), onError: showFailure },
    extras,
  )

export const useAddCareTeamMember = () =>
  useDomainMutation(patientMutations.addCareTeamMember, {
    onSuccess: (_, { patientId }) => {
      void refreshPatientDetail(patientId)
      refreshPatientLists()
    },
    // Another window may have been quicker.
    onError: (_, { patientId }) => void refreshPatientDetail(patientId),
  })

export const useRemoveCareTeamMember = (extras?: Extras<'removeCareTeamMember'>) =>
  useDomainMutation(
    patientMutations.removeCareTeamMember,
    {
      onSuccess: (_, { patientId, losesAccess = false }) => {
        if (losesAccess) return forgetPatient(patientId)
        void refreshPatientDetail(patientId)
        return refreshPatientLists()
      },
    },
    extras,
  )

// Entries of the medical history travel inside the patient's record: a change ends when that has come anew.

export const useSaveHistoryEntry = () =>
  useDomainMutation(patientMutations.saveHistoryEntry, {
    onSuccess: (_, { patientId }) => refreshPatientDetail(patientId),
  })

export const useDeleteHistoryEntry = () =>
  useDomainMutation(patientMutations.deleteHistoryEntry, {
    onSuccess: (_, { patientId }) => refreshPatientDetail(patientId),
    onError: showFailure,
  })
