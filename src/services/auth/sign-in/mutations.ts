import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { isUnauthorizedError } from '@/config/backend/api'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { handOffToApp } from './account-handoff'
import { authApi } from './api'
import { takeDesktopSession } from './desktop-token'
import { devLogin } from './session-api'

// A screen gives its handlers to `mutate`, not to the hook: then an answer that comes after the visitor has left
// the page moves nothing.

function signInMutation<Answer, Input>(
  mutate: (input: Input) => Promise<Answer>,
  onSuccess?: (answer: Answer) => void,
) {
  return () => useDomainMutation(mutate, { onSuccess })
}

export const useLoginMutation = signInMutation(authApi.login)
export const useGoogleLoginMutation = signInMutation(authApi.googleLogin)
export const useTwoFactorChallengeMutation = signInMutation(authApi.twoFactorChallenge)
export const useAccountHandoffMutation = signInMutation(handOffToApp)
/** A call here would keep it in every build. */
export const useDevLoginMutation = () => useDomainMutation(devLogin)

type Credentials = Parameters<typeof authApi.login>[0]

/** Whoever gets in has the account, or the password, whose answer was lost. */
const findLogin = ({ email, password }: Credentials) =>
  authApi.login({ email, password }).catch((error: unknown) => {
    if (isUnauthorizedError(error)) return null
    throw error
  })

export const useRegisterMutation = () =>
  useDomainMutation(authApi.register, {
    find: async (account) => {
      const login = await findLogin(account)
      return login && { accessToken: login.accessToken, verified: true }
    },
  })

export const useResetPasswordMutation = () =>
  useDomainMutation(authApi.resetPassword, {
    find: async (reset) => ((await findLogin(reset)) ? undefined : null),
  })

export const useForgotPasswordMutation = signInMutation(authApi.forgotPassword, () =>
  track(ANALYTICS_EVENT.PASSWORD_RESET_REQUESTED),
)

/** In the desktop application, with the code that the browser handed over. */
export const useExchangeDesktopTokenMutation = signInMutation(takeDesktopSession, () =>
  track(ANALYTICS_EVENT.LOGIN_COMPLETED, { method: 'browser' }),
)
