import { useEffect, useEffectEvent, useRef } from 'react'
import type { CaptchaType, SecurityCheckEvent } from './security-check'
import { loadTurnstile } from './turnstile'

type CaptchaWidgetProps = {
  type: CaptchaType
  siteKey: string
  onEvent: (event: SecurityCheckEvent) => void
}

/** One challenge of the captcha service. It starts when it is shown, and ends with it. */
export function CaptchaWidget({ type, siteKey, onEvent }: CaptchaWidgetProps) {
  const container = useRef<HTMLDivElement>(null)
  const report = useEffectEvent(onEvent)

  useEffect(() => {
    const element = container.current
    if (!element) return undefined
    let hasEnded = false
    let remove = () => {}
    const failed = (isLoadFailure: boolean) => report({ type: 'widgetFailed', by: type, isLoadFailure })

    loadTurnstile().then(
      (turnstile) => {
        if (hasEnded) return
        const widgetId = turnstile.render(element, {
          sitekey: siteKey,
          theme: document.documentElement.classList.contains('dark') ? 'dark' : 'light',
          callback: (token) => report({ type: 'tokenGiven', token, by: type }),
          'expired-callback': () => report({ type: 'tokenExpired' }),
          'timeout-callback': () => failed(false),
          'unsupported-callback': () => report({ type: 'browserRefused' }),
          'before-interactive-callback': () => type === 'visible' && report({ type: 'actionNeeded' }),
          'error-callback': () => {
            failed(false)
            // Handled: the service need not complain in the console.
            return true
          },
        })
        remove = () => turnstile.remove(widgetId)
      },
      () => !hasEnded && failed(true),
    )
    return () => {
      hasEnded = true
      remove()
    }
  }, [siteKey, type])

  return <div ref={container} />
}
