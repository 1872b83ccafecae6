import { useSearch } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { getDesktopScheme } from '@/services/desktop-app'
import { afterDrawn } from '@/utils/drawing/after-drawn'

export const DESKTOP_HANDOFF_STATUS = {
  idle: 'idle',
  redirecting: 'redirecting',
  completed: 'completed',
} as const
export type DesktopHandoffStatus = keyof typeof DESKTOP_HANDOFF_STATUS

export const isDesktopHandoffActive = (status: DesktopHandoffStatus) => status !== DESKTOP_HANDOFF_STATUS.idle

/**
 * Hands a session over to the desktop application through a link of its address scheme. The desktop application
 * gave this page a one-time `state`; a link without it could come from anybody, so it asks before it takes that.
 */
export function useDesktopRedirect() {
  const { state } = useSearch({ from: '/(public)/_guest' })
  const [status, setStatus] = useState<DesktopHandoffStatus>(DESKTOP_HANDOFF_STATUS.idle)
  const [target, setTarget] = useState('')

  useEffect(() => {
    if (status !== DESKTOP_HANDOFF_STATUS.redirecting) return undefined
    // The browser's question whether to open the application stops the page, so the page is drawn first.
    return afterDrawn(() => {
      window.location.assign(target)
      setStatus(DESKTOP_HANDOFF_STATUS.completed)
    })
  }, [status, target])

  return {
    status,
    redirectToDesktop: (code: string) => {
      setTarget(desktopLink(code, state))
      setStatus(DESKTOP_HANDOFF_STATUS.redirecting)
    },
    reopenApp: () => window.location.assign(target),
  }
}

const desktopLink = (code: string, state: string | undefined) =>
  `${getDesktopScheme()}://auth?code=${encodeURIComponent(code)}${state ? `&state=${encodeURIComponent(state)}` : ''}`
