import { useEffect, useEffectEvent, useState } from 'react'
import { prefersReducedMotion } from '@/utils/drawing/reduced-motion'

type RevealSteps = {
  from: number
  to: number
  stepMs: number
  /** The time before the first step, where it differs. */
  startDelayMs?: number
  onFinish?: () => void
}

/** Counts once from the first step to the last. Where motion is unwelcome it begins at the last. */
export function useRevealSteps({ from, to, stepMs, startDelayMs = stepMs, onFinish }: RevealSteps): number {
  const [step, setStep] = useState(() => (prefersReducedMotion() ? to : from))
  const finish = useEffectEvent(() => onFinish?.())

  useEffect(() => {
    if (step >= to) {
      finish()
      return undefined
    }
    const timer = setTimeout(() => setStep(step + 1), step === from ? startDelayMs : stepMs)
    return () => clearTimeout(timer)
  }, [step, from, to, stepMs, startDelayMs])

  return step
}
