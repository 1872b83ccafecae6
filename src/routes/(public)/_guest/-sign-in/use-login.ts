import { useState } from 'react'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import {
  emailOfGoogleCredential,
  isLoginExpiredError,
  loginFailureKind,
  useGoogleLoginMutation,
  useLoginMutation,
  useTwoFactorChallengeMutation,
  type LoginMethod,
} from '@/services/auth'
import { useLoginCodeHandoff } from './use-login-code-handoff'

type LoginHandlers = {
  onAuthenticated: (desktopCode: string | undefined) => void
  /** Only for what the form shows nowhere: a failed Google sign-in or hand-off. */
  onFailure: () => void
  /** The one-time code came too late, and the form is there again. */
  onExpired: () => void
}

const reportFailure = (method: LoginMethod, reason: string) =>
  track(ANALYTICS_EVENT.LOGIN_FAILED, { method, reason })

/**
 * Signing in, in this order: password or Google, a one-time code if the account asks for one, the hand-off to the
 * app. The access token in between lives here and nowhere else.
 */
export function useLogin({ onAuthenticated, onFailure, onExpired }: LoginHandlers) {
  const [challenged, setChallenged] = useState<{ accessToken: string; email: string }>()
  const passwordLogin = useLoginMutation()
  const googleLogin = useGoogleLoginMutation()
  const challenge = useTwoFactorChallengeMutation()
  const { handoff, isHandoffPending } = useLoginCodeHandoff({
    onAuthenticated: (desktopCode, method) => {
      // The desktop application counts its sign-in itself.
      if (!desktopCode) track(ANALYTICS_EVENT.LOGIN_COMPLETED, { method })
      onAuthenticated(desktopCode)
    },
    onFailure: (error, method) => {
      setChallenged(undefined)
      reportFailure(method, loginFailureKind(error))
      onFailure()
    },
  })

  const signIn = (credentials: { email: string; password: string }) =>
    passwordLogin.mutate(credentials, {
      onSuccess: ({ accessToken, isTwoFactorAuthenticationEnabled }) => {
        const { email } = credentials
        if (isTwoFactorAuthenticationEnabled) setChallenged({ accessToken, email })
        else handoff(accessToken, 'password', { email })
      },
      onError: (error) => reportFailure('password', loginFailureKind(error)),
    })

  const signInWithGoogle = (credential: string) =>
    googleLogin.mutate(credential, {
      onSuccess: ({ accessToken }) =>
        handoff(accessToken, 'google', { email: emailOfGoogleCredential(credential) }),
      onError: (error) => {
        reportFailure('google', loginFailureKind(error))
        onFailure()
      },
    })

  const submitOneTimePassword = (oneTimePassword: string, onRefused: () => void) => {
    if (!challenged) return
    const { accessToken, email } = challenged
    challenge.mutate(
      { accessToken, oneTimePassword },
      {
        onSuccess: () => handoff(accessToken, 'password', { email }),
        onError: (error) => {
          reportFailure('password', 'two_factor_failed')
          if (isLoginExpiredError(error)) {
            setChallenged(undefined)
            onExpired()
          } else onRefused()
        },
      },
    )
  }

  return {
    signIn,
    signInWithGoogle,
    reportGoogleFailure: () => reportFailure('google', 'google_failed'),
    submitOneTimePassword,
    needsOneTimePassword: challenged !== undefined,
    loginError: passwordLogin.error,
    oneTimePasswordError: challenge.error,
    isPending: passwordLogin.isPending || googleLogin.isPending || challenge.isPending || isHandoffPending,
  }
}
