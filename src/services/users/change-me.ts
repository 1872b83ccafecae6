import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { findDeletedAccount, userMutations } from './api'
import { patchMe, refreshMe, replaceMe, stampMeTimestamp } from './cached-me'

// Every change of the signed-in user, and how the cached copy follows it.

type Extras<Name extends keyof typeof userMutations> = MutationExtras<
  Awaited<ReturnType<(typeof userMutations)[Name]>>,
  Parameters<(typeof userMutations)[Name]>[0]
>

const ofMe = { onSuccess: replaceMe, onError: () => void refreshMe() }

export const useUpdateProfile = () => useDomainMutation(userMutations.updateProfile, ofMe)

export const useUpdateDefaultNoteTemplate = (extras?: Extras<'updateDefaultNoteTemplate'>) =>
  useDomainMutation(userMutations.updateDefaultNoteTemplate, { refresh: () => void refreshMe() }, extras)

export const useUpdateMemory = () => useDomainMutation(userMutations.updateMemory, ofMe)

export const useUpdateWeekStart = (extras?: Extras<'updateWeekStart'>) =>
  useDomainMutation(userMutations.updateWeekStart, ofMe, extras)

export const useUpdateTimezone = () =>
  useDomainMutation(userMutations.updateTimezone, {
    onSuccess: (_, { timezone }) => patchMe(() => ({ timezone })),
  })

export const useRecordMicPermissionGranted = (extras?: Extras<'recordMicPermissionGranted'>) =>
  useDomainMutation(
    userMutations.recordMicPermissionGranted,
    {
      onSuccess: (_, source) =>
        patchMe(({ micPermissionGrantedAt }) =>
          micPermissionGrantedAt
            ? {}
            : { micPermissionGrantedAt: new Date().toISOString(), micPermissionSource: source },
        ),
    },
    extras,
  )

export const useRecordBrowserExtensionDetection = () =>
  useDomainMutation(userMutations.recordBrowserExtensionDetection, {
    onSuccess: () => {
      stampMeTimestamp('extensionDetectedAt')
      void refreshMe()
    },
  })

export const useDeleteAccount = (extras?: Extras<'deleteUser'>) =>
  useDomainMutation(
    userMutations.deleteUser,
    {
      find: findDeletedAccount,
      onSuccess: (_, { reason }) => track(ANALYTICS_EVENT.ACCOUNT_DELETED, { reason }),
    },
    extras,
  )
