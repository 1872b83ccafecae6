import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { t, type TextKey } from '@/i18n'
import { endCurrentSession } from '@/services/auth'

/** Ends a hand-off that failed. Whoever was signed in until now is not the person who just came. */
export function useRefuseHandoff() {
  const navigate = useNavigate()
  return async (reason: TextKey, redirect: string | undefined) => {
    await endCurrentSession()
    toast.error(t(reason))
    await navigate({ to: '/login', search: { redirect }, replace: true })
  }
}
