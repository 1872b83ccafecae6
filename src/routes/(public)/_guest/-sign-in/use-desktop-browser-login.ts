import { useSearch } from '@tanstack/react-router'
import { useEffect, useEffectEvent } from 'react'
import { toast } from 'sonner'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { t } from '@/i18n'
import { useExchangeDesktopTokenMutation } from '@/services/auth'
import { useEnterApplication } from './use-enter-application'

/** The desktop application's side of a sign-in in the system's browser: waits for the code that comes back. */
export function useDesktopBrowserLogin() {
  const { redirect } = useSearch({ from: '/(public)/_guest' })
  const exchange = useExchangeDesktopTokenMutation()
  const { enterApplication, isEntering } = useEnterApplication({ redirect, replace: false })

  const onCode = useEffectEvent((code: string) =>
    exchange.mutate(code, {
      onSuccess: () => {
        toast.success(t('login.success'))
        enterApplication()
      },
      onError: () => toast.error(t('login.error')),
    }),
  )
  useEffect(() => desktopBridge()?.onDeepLinkCode((code) => onCode(code)), [])

  return {
    openBrowserLogin: () => void desktopBridge()?.openBrowserLogin(),
    isAuthenticating: exchange.isPending || isEntering,
  }
}
