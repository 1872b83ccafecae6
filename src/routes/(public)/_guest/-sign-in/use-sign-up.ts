import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import {
  emailOfGoogleCredential,
  loginFailureKind,
  savePendingBaaAcceptance,
  useGoogleLoginMutation,
  useRegisterMutation,
  type LoginMethod,
  type Registration,
} from '@/services/auth'
import { useLoginCodeHandoff } from './use-login-code-handoff'

type SignUpOptions = {
  /** False for somebody who joins a team, whose agreement covers them. */
  isBaaAccepted: boolean
  onAuthenticated: (desktopCode: string | undefined) => void
  onEmailVerificationRequired: () => void
  /** The account exists, but its session could not be opened; or Google's credential was refused. */
  onFailure: () => void
}

const reportFailure = (method: LoginMethod, reason: string) =>
  track(ANALYTICS_EVENT.SIGN_UP_FAILED, { method, reason })

/** Makes an account, and opens its first session unless the e-mail address has to be confirmed before. */
export function useSignUp({
  isBaaAccepted,
  onAuthenticated,
  onEmailVerificationRequired,
  onFailure,
}: SignUpOptions) {
  const registration = useRegisterMutation()
  const googleLogin = useGoogleLoginMutation()
  const { handoff, isHandoffPending } = useLoginCodeHandoff({
    onAuthenticated,
    onFailure: (error, method) => {
      reportFailure(method, loginFailureKind(error))
      onFailure()
    },
  })
  const consentOf = (companyName: string | null) => ({
    baaAccepted: isBaaAccepted,
    companyName,
    termsAccepted: true,
  })

  const signUp = (values: Registration, onRejected: (error: unknown) => void) =>
    registration.mutate(values, {
      onSuccess: ({ accessToken, verified }) => {
        const { email } = values
        const consent = consentOf(values.company || null)
        if (verified && accessToken) {
          handoff(accessToken, 'password', { email, consent })
        } else {
          savePendingBaaAcceptance(consent, email)
          onEmailVerificationRequired()
        }
      },
      onError: (error) => {
        reportFailure('password', loginFailureKind(error))
        onRejected(error)
      },
    })

  const signUpWithGoogle = (credential: string) =>
    googleLogin.mutate(credential, {
      onSuccess: ({ accessToken }) =>
        handoff(accessToken, 'google', {
          email: emailOfGoogleCredential(credential),
          consent: consentOf(null),
        }),
      onError: (error) => {
        reportFailure('google', loginFailureKind(error))
        onFailure()
      },
    })

  return {
    signUp,
    signUpWithGoogle,
    reportGoogleFailure: () => reportFailure('google', 'google_failed'),
    isPending: registration.isPending || googleLogin.isPending || isHandoffPending,
  }
}
