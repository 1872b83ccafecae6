import { useNavigate, useRouter, type NavigateOptions } from '@tanstack/react-router'

/**
 * Leads on once an answer has come, unless the person has gone elsewhere meanwhile. Ask for the way when the request is
 * sent.
 */
export function useGoOnFromHere() {
  const navigate = useNavigate()
  const router = useRouter()
  return () => {
    const { pathname } = router.state.location
    return async (options: NavigateOptions) => {
      if (router.state.location.pathname === pathname) await navigate(options)
    }
  }
}
