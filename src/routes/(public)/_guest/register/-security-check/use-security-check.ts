import { useEffect, useReducer } from 'react'
import { env } from '@/config/environment/env'
import { isStale, nextSecurityCheck, startSecurityCheck, type SiteKeys } from './security-check'

const SECURITY_CHECK_TIMEOUT_MS = 15_000

export const SITE_KEYS: SiteKeys = {
  invisible: env.SORVANTA_CAPTCHA_INVISIBLE_SITE_KEY,
  visible: env.SORVANTA_CAPTCHA_VISIBLE_SITE_KEY,
}

const reduce = nextSecurityCheck(SITE_KEYS)

/** `isAwaited`: a submit waits for the token. Nobody else minds how long it takes. */
export function useSecurityCheck(isAwaited: boolean) {
  const [check, dispatch] = useReducer(reduce, SITE_KEYS, startSecurityCheck)
  const { status, widgetKey } = check

  useEffect(() => {
    if (!isAwaited || status !== 'verifying') return undefined
    const timer = setTimeout(() => dispatch({ type: 'waitedTooLong', widgetKey }), SECURITY_CHECK_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [isAwaited, status, widgetKey])

  const renew = () => dispatch({ type: 'renewed' })
  return {
    ...check,
    isEnabled: env.SORVANTA_CAPTCHA_ENABLED,
    dispatch,
    renew,
    renewIfStale: () => {
      if (isStale(check)) renew()
    },
  }
}
