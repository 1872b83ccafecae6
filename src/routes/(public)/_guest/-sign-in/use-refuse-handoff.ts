import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { t, type TextKey } from '@/i18n'
import { endCurrentSession, isSessionHeld } from '@/services/auth'

/**
 * Ends a hand-off that failed. Whoever was signed in until now is not the person who just came. But any page can link
 * here, so that a session in which somebody records goes on.
 */
export function useRefuseHandoff() {
  const navigate = useNavigate()
  return async (reason: TextKey, redirect: string | undefined) => {
    const isHeld = await isSessionHeld()
    if (!isHeld) await endCurrentSession()
    // Afterwards: the end of a session takes its notices along.
    toast.error(t(reason))
    if (isHeld) await navigate({ to: '/', replace: true })
    else await navigate({ to: '/login', search: { redirect }, replace: true })
  }
}
