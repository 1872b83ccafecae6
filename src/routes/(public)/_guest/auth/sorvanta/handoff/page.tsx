import { useSearch } from '@tanstack/react-router'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useRunOnce } from '@/hooks/use-run-once'
import {
  authApi,
  clearPendingBaaAcceptance,
  readPendingBaaAcceptance,
  sorvantaLoginErrorKey,
} from '@/services/auth'
import { DesktopHandoffStatusView } from '../../../-components/desktop-handoff-status-view'
import { useDesktopRedirect } from '../../../-sign-in/use-desktop-redirect'
import { useEnterApplication } from '../../../-sign-in/use-enter-application'
import { useRefuseHandoff } from '../../../-sign-in/use-refuse-handoff'

/** The sibling product, or its confirmation mail, sends somebody here with a one-time login code. */
export function SorvantaHandoffPage() {
  const { code, redirectTo } = useSearch({ from: '/(public)/_guest/auth/sorvanta/handoff' })
  const { status, redirectToDesktop, reopenApp } = useDesktopRedirect()
  const { enterApplication } = useEnterApplication({ redirect: redirectTo })
  const refuse = useRefuseHandoff()

  const takeOver = async () => {
    if (!code) return refuse('login.sorvantaError', redirectTo)
    try {
      const desktopCode = await authApi.openSession({ code, consent: readPendingBaaAcceptance() })
      clearPendingBaaAcceptance()
      if (desktopCode) return redirectToDesktop(desktopCode)
      track(ANALYTICS_EVENT.LOGIN_COMPLETED, { method: 'sorvanta' })
      return enterApplication()
    } catch (error) {
      return refuse(sorvantaLoginErrorKey(error), redirectTo)
    }
  }
  useRunOnce(() => void takeOver())

  return <DesktopHandoffStatusView status={status} onReopen={reopenApp} />
}
