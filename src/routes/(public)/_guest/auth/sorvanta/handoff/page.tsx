import { useSearch } from '@tanstack/react-router'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { getClientKind } from '@/config/backend/api'
import { useRunOnce } from '@/hooks/use-run-once'
import {
  authApi,
  clearPendingBaaAcceptance,
  readPendingBaaAcceptance,
  sorvantaLoginErrorKey,
} from '@/services/auth'
import { DesktopHandoffStatusView } from '../../../-components/desktop-handoff-status-view'
import { SuccessionCard } from '../../../-components/succession-card'
import { useDesktopRedirect } from '../../../-sign-in/use-desktop-redirect'
import { useHandoffEntry } from '../../../-sign-in/use-handoff-entry'

/** The sibling product, or its confirmation mail, sends somebody here with a one-time login code. */
export function SorvantaHandoffPage() {
  const { code, redirectTo } = useSearch({ from: '/(public)/_guest/auth/sorvanta/handoff' })
  const { status, redirectToDesktop, reopenApp } = useDesktopRedirect()
  const { enter, refuse, succession } = useHandoffEntry(redirectTo)

  const takeOver = async () => {
    if (!code) return refuse('login.sorvantaError', redirectTo)
    const openSession = async () => {
      const desktopCode = await authApi.openSession({ code, consent: readPendingBaaAcceptance() })
      clearPendingBaaAcceptance()
      if (desktopCode) redirectToDesktop(desktopCode)
      else track(ANALYTICS_EVENT.LOGIN_COMPLETED, { method: 'sorvanta' })
    }
    try {
      // The desktop application gets a session of its own; the browser's stays as it is.
      return await (getClientKind() === 'desktop' ? openSession() : enter(openSession))
    } catch (error) {
      return refuse(sorvantaLoginErrorKey(error), redirectTo)
    }
  }
  useRunOnce(() => void takeOver())

  if (succession) return <SuccessionCard {...succession} />
  return <DesktopHandoffStatusView status={status} onReopen={reopenApp} />
}
