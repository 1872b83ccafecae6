import { useAccountHandoffMutation, type LoginMethod, type PendingBaaAcceptance } from '@/services/auth'

type HandoffHandlers = {
  /** `desktopCode` comes instead of a browser session when the page was opened by the desktop application. */
  onAuthenticated: (desktopCode: string | undefined, method: LoginMethod) => void
  onFailure: (error: unknown, method: LoginMethod) => void
}

/** What is known of whoever signs in. */
type SignUpDetails = { email?: string; consent?: PendingBaaAcceptance }

/** The second leg of signing in and of signing up. */
export function useLoginCodeHandoff({ onAuthenticated, onFailure }: HandoffHandlers) {
  const { mutate, isPending } = useAccountHandoffMutation()
  return {
    handoff: (accessToken: string, loginMethod: LoginMethod, details: SignUpDetails) =>
      mutate(
        { accessToken, loginMethod, ...details },
        {
          onSuccess: (desktopCode) => onAuthenticated(desktopCode, loginMethod),
          onError: (error) => onFailure(error, loginMethod),
        },
      ),
    isHandoffPending: isPending,
  }
}
