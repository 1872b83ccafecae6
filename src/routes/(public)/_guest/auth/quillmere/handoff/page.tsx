import { useNavigate, useSearch } from '@tanstack/react-router'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { queryClient } from '@/config/queries/query-client'
import { useRunOnce } from '@/hooks/use-run-once'
import {
  clearSignedIn,
  isSessionHeld,
  isSignInToLinkError,
  quillmereAuthApi,
  quillmereLoginErrorKey,
} from '@/services/auth'
import { PreparingWorkspaceView } from '../../../-components/preparing-workspace-view'
import { useEnterApplication } from '../../../-sign-in/use-enter-application'
import { useRefuseHandoff } from '../../../-sign-in/use-refuse-handoff'

/** The partner's health records send somebody here with a one-time code of their own. */
export function QuillmereHandoffPage() {
  const { code, redirectTo } = useSearch({ from: '/(public)/_guest/auth/quillmere/handoff' })
  const navigate = useNavigate()
  const { enterApplication } = useEnterApplication({ redirect: redirectTo })
  const refuse = useRefuseHandoff()

  const askToSignIn = async () => {
    clearSignedIn()
    queryClient.clear()
    await navigate({ to: '/login', search: { redirect: redirectTo, link: 'quillmere' }, replace: true })
  }
  const takeOver = async () => {
    if (!code) return refuse('login.quillmere.error', redirectTo)
    try {
      await quillmereAuthApi.openSession(code)
      track(ANALYTICS_EVENT.LOGIN_COMPLETED, { method: 'quillmere' })
      return enterApplication()
    } catch (error) {
      const canSignIn = isSignInToLinkError(error) && !(await isSessionHeld())
      return canSignIn ? askToSignIn() : refuse(quillmereLoginErrorKey(error), redirectTo)
    }
  }
  useRunOnce(() => void takeOver())

  return (
    <PublicPageFrame>
      <PreparingWorkspaceView />
    </PublicPageFrame>
  )
}
