import { differenceInDays, parseISO } from 'date-fns'
import { useEffect } from 'react'
import { identify } from '@/config/analytics'
import { APP_VERSION } from '@/config/environment/env'
import { queryClient } from '@/config/queries/query-client'
import { useMe, userQueries, type CurrentUser } from '@/services/users'
import { getClientType } from '@/utils/client-environment'

type Range = [upTo: number, name: string]

const TEMPLATE_RANGES: Range[] = [
  [0, '0'],
  [1, '1'],
  [5, '2-5'],
  [Infinity, '6+'],
]
const SESSION_RANGES: Range[] = [
  [0, '0'],
  [5, '1-5'],
  [20, '6-20'],
  [100, '21-100'],
  [Infinity, '101+'],
]

const rangeOf = (count: number | null | undefined, ranges: Range[]) =>
  ranges.find(([upTo]) => (count ?? NaN) <= upTo)?.[1]

const personPropertiesOf = (user: CurrentUser) => ({
  account_age_days: differenceInDays(new Date(), parseISO(user.createdAt)),
  referral_source: user.referralSource ?? undefined,
  templates_count_bucket: rangeOf(user.templatesCount, TEMPLATE_RANGES),
  sessions_count_bucket: rangeOf(user.totalVisitsCount, SESSION_RANGES),
  client_type: getClientType(),
  app_version: APP_VERSION,
  has_extension: user.extensionDetectedAt !== null,
  extension_version: user.extensionVersion,
})

const identifyUser = (user: CurrentUser) =>
  identify({ userId: String(user.id), email: user.emailAddress, properties: personPropertiesOf(user) })

/** Right after a sign-in, before any screen has asked who signed in. */
export const identifySignedInUser = () => queryClient.fetchQuery(userQueries.me).then(identifyUser, () => {})

/** Keeps the events about the person whom the signed-in screens show. */
export function useIdentifyUser() {
  const { data: user } = useMe()
  useEffect(() => {
    if (user) identifyUser(user)
  }, [user])
}
