import { apiClient, REPEATABLE } from '@/config/backend/api'
import { isApiFailure } from '@/config/backend/api-error-code'
import { readRecord } from '@/config/backend/answers'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { currentUserSchema, fetchMe, refreshMe, type CurrentUser } from '@/services/users'

/** Where the terms were accepted, when not in a dialog of their own. */
export const AGREEMENT_SURFACE = { ONBOARDING: 'onboarding' } as const
type TermsAcceptance = { surface: (typeof AGREEMENT_SURFACE)[keyof typeof AGREEMENT_SURFACE] }

type BaaAcceptance = { companyName: string | null }

async function recordBaaAcceptance({ companyName }: BaaAcceptance): Promise<CurrentUser> {
  const answer = apiClient.post('me/baa/acceptance', { company_name: companyName }, REPEATABLE)
  return readRecord(currentUserSchema, answer).catch((error: unknown) => {
    // Signed in another tab, or by another owner.
    if (isApiFailure(error, 409, 'baa_already_accepted')) return fetchMe()
    throw error
  })
}

const recordTermsAcceptance = (acceptance: TermsAcceptance | void): Promise<CurrentUser> =>
  readRecord(currentUserSchema, apiClient.post('me/terms/acceptance', acceptance, REPEATABLE))

// The user is asked for anew before the screen hears of the success, so that nothing asks again.

export const useRecordBaaAcceptance = (extras?: MutationExtras<CurrentUser, BaaAcceptance>) =>
  useDomainMutation(recordBaaAcceptance, { onSuccess: refreshMe }, extras)

export const useRecordTermsAcceptance = (extras?: MutationExtras<CurrentUser, TermsAcceptance | void>) =>
  useDomainMutation(recordTermsAcceptance, { onSuccess: refreshMe }, extras)

async function downloadAcceptedBaa(): Promise<Blob> {
  const { data } = await apiClient.get<Blob>('me/baa/document', { responseType: 'blob' })
  return data
}

export const useDownloadAcceptedBaa = (extras?: MutationExtras<Blob>) =>
  useDomainMutation(downloadAcceptedBaa, { hasOwnLimit: true }, extras)
