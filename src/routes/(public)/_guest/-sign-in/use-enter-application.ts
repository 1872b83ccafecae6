import { useMutation } from '@tanstack/react-query'
import { useRouter } from '@tanstack/react-router'
import { queryClient } from '@/config/queries/query-client'
import { parseRedirectTarget } from '@/routes/redirect-target'
import { identifySignedInUser } from '@/services/analytics'
import { awaitUser, getAuthStoreState, markSignedIn } from '@/services/auth'

type EnterOptions = {
  /** The address that was asked for before the sign-in, as it stands in this page's own. */
  redirect?: string
  /** A last step of the page, with the new session. */
  beforeLeaving?: () => Promise<void>
  /** On the page that was asked for. */
  onEntered?: () => void
  /** Whether the sign-in page stays in the browser's history. */
  replace?: boolean
}

/** The end of every sign-in: opens what the visitor came for, as the person who has just signed in. */
export function useEnterApplication({ redirect, beforeLeaving, onEntered, replace = true }: EnterOptions) {
  const router = useRouter()
  const { mutate, isPending } = useMutation({
    mutationFn: async () => {
      // A session that ended unnoticed may have left its answers behind.
      queryClient.getQueryCache().clear()
      awaitUser()
      markSignedIn()
      void identifySignedInUser()
      await beforeLeaving?.()
      await router.invalidate()
      // The backend couldn't say who this is, and the sign-in page is here again with the reason.
      if (!getAuthStoreState().isAuthenticated) return
      await router.navigate({ ...(parseRedirectTarget(redirect) ?? { to: '/' }), replace })
      onEntered?.()
    },
  })
  return { enterApplication: () => mutate(), isEntering: isPending }
}
