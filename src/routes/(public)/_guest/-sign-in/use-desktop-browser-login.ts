import { useSearch } from '@tanstack/react-router'
import { useEffect, useEffectEvent, useRef } from 'react'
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

  // The system may open the same link twice, and a code buys one session only.
  const codeInUse = useRef<string>(undefined)
  const onCode = useEffectEvent((code: string) => {
    if (code === codeInUse.current) return
    codeInUse.current = code
    exchange.mutate(code, {
      onSuccess: () => {
        toast.success(t('login.success'))
        enterApplication()
      },
      onError: () => {
        codeInUse.current = undefined
        toast.error(t('login.error'))
      },
    })
  })
  useEffect(() => desktopBridge()?.onDeepLinkCode((code) => onCode(code)), [])

  return {
    openBrowserLogin: () => void desktopBridge()?.openBrowserLogin(),
    isAuthenticating: exchange.isPending || isEntering,
  }
}
