import { useNavigate, useSearch } from '@tanstack/react-router'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { queryClient } from '@/config/queries/query-client'
import { useRunOnce } from '@/hooks/use-run-once'
import { clearSignedIn, isSignInToLinkError, quillmereAuthApi, quillmereLoginErrorKey } from '@/services/auth'
import { PreparingWorkspaceView } from '../../../-components/preparing-workspace-view'
import { SuccessionCard } from '../../../-components/succession-card'
import { useHandoffEntry } from '../../../-sign-in/use-handoff-entry'

/** The partner's health records send somebody here with a one-time code of their own. */
export function QuillmereHandoffPage() {
  const { code, redirectTo } = useSearch({ from: '/(public)/_guest/auth/quillmere/handoff' })
  const navigate = useNavigate()
  const { enter, refuse, succession } = useHandoffEntry(redirectTo)

  const askToSignIn = async () => {
    clearSignedIn()
    queryClient.clear()
    await navigate({ to: '/login', search: { redirect: redirectTo, link: 'quillmere' }, replace: true })
  }
  const takeOver = async () => {
    if (!code) return refuse('login.quillmere.error', redirectTo)
    try {
      return await enter(async () => {
        await quillmereAuthApi.openSession(code)
        track(ANALYTICS_EVENT.LOGIN_COMPLETED, { method: 'quillmere' })
      })
    } catch (error) {
      return isSignInToLinkError(error) ? askToSignIn() : refuse(quillmereLoginErrorKey(error), redirectTo)
    }
  }
  useRunOnce(() => void takeOver())

  if (succession) return <SuccessionCard {...succession} />
  return (
    <PublicPageFrame>
      <PreparingWorkspaceView />
    </PublicPageFrame>
  )
}
