import { useEffect, useEffectEvent, useState } from 'react'
import type { UseFormReturn } from 'react-hook-form'
import { isCaptchaTokenError } from '@/services/auth'
import type { RegisterValues } from '../register-values'
import type { Verification } from './security-check'
import { useSecurityCheck } from './use-security-check'

type CheckedSubmit = {
  form: UseFormReturn<RegisterValues>
  send: (values: RegisterValues & Partial<Verification>, onRejected: (error: unknown) => void) => void
  /** For every refusal that has nothing to do with the check. */
  onRejected: (error: unknown) => void
}

/**
 * Sends the form with the proof that a person filled it in. A submit that comes before the proof waits for it.
 * A proof that is refused is replaced once without a word; the second refusal is shown.
 */
export function useCheckedSubmit({ form, send, onRejected }: CheckedSubmit) {
  const [waiting, setWaiting] = useState<{ isRetry: boolean }>()
  const [isRejected, setIsRejected] = useState(false)
  const securityCheck = useSecurityCheck(waiting !== undefined)
  const { verification, isEnabled, renew, renewIfStale } = securityCheck

  const sendChecked = (values: RegisterValues, isRetry: boolean) => {
    setIsRejected(false)
    setWaiting(undefined)
    if (!isEnabled) {
      send(values, onRejected)
    } else if (verification) {
      send({ ...values, ...verification }, (error) => {
        if (!isCaptchaTokenError(error)) onRejected(error)
        else if (isRetry) setIsRejected(true)
        else {
          setWaiting({ isRetry: true })
          renew()
        }
      })
      // A token serves one registration.
      renew()
    } else {
      setWaiting({ isRetry })
      renewIfStale()
    }
  }

  const resume = useEffectEvent(({ isRetry }: { isRetry: boolean }) =>
    form.handleSubmit(
      (values) => sendChecked(values, isRetry),
      () => setWaiting(undefined),
    )(),
  )
  useEffect(() => {
    if (waiting && verification) void resume(waiting)
  }, [waiting, verification])

  return {
    securityCheck,
    isAwaitingCheck: waiting !== undefined,
    isRejected,
    submit: form.handleSubmit((values) => sendChecked(values, false)),
  }
}
