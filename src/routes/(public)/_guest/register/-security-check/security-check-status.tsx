import { useEffect, useRef } from 'react'
import { Button } from '@/components/kit/actions/button'
import { FormError } from '@/components/kit/forms/form-error'
import { t } from '@/i18n'
import { CaptchaWidget } from './captcha-widget'
import { SITE_KEYS, type useSecurityCheck } from './use-security-check'

type SecurityCheckStatusProps = {
  securityCheck: ReturnType<typeof useSecurityCheck>
  isRegistering: boolean
  /** The registration was refused for its token. */
  isRejected: boolean
  isSubmitAwaitingCheck: boolean
}

/** The widget, and what the visitor has to know about it. */
export function SecurityCheckStatus(props: SecurityCheckStatusProps) {
  const { securityCheck, isRejected, isSubmitAwaitingCheck } = props
  const { status, isVisibleCheckShown, widgetKey, dispatch } = securityCheck
  const type = isVisibleCheckShown ? 'visible' : 'invisible'
  const siteKey = SITE_KEYS[type]

  const block = useRef<HTMLDivElement>(null)
  const isHoldingUp = isSubmitAwaitingCheck && status !== 'verifying' && status !== 'verified'
  useEffect(() => {
    if (isRejected || isHoldingUp) block.current?.scrollIntoView({ behavior: 'smooth', block: 'nearest' })
  }, [isRejected, isHoldingUp])

  return (
    <div ref={block} className="flex flex-col gap-1">
      {siteKey && <CaptchaWidget key={widgetKey} type={type} siteKey={siteKey} onEvent={dispatch} />}
      <div aria-live="polite">
        <FormError errorMessage={isRejected ? t('register.securityCheckRejected') : undefined} />
        <StatusLine {...props} />
      </div>
    </div>
  )
}

function StatusLine({ securityCheck, isRegistering, isSubmitAwaitingCheck }: SecurityCheckStatusProps) {
  switch (securityCheck.status) {
    case 'needsAction':
      if (isRegistering) return null
      return (
        <p className="text-sm text-base-foreground-muted">
          {t(isSubmitAwaitingCheck ? 'register.securityCheckHintPending' : 'register.securityCheckHint')}
        </p>
      )
    case 'failed':
      return (
        <p className="text-sm text-danger-foreground-subtle">
          {t('register.securityCheckFailed')}{' '}
          <Button variant="dangerTertiary" size="inline" onClick={securityCheck.renew}>
            {t('register.securityCheckRetry')}
          </Button>
        </p>
      )
    case 'unavailable':
      return <FormError errorMessage={t('register.securityCheckUnavailable')} />
    case 'unsupported':
      return <FormError errorMessage={t('register.securityCheckUnsupported')} />
    case 'verifying':
    case 'verified':
      return null
  }
}
