import { createContext, use } from 'react'
import type { TextKey } from '@/i18n'

interface ClinicianWait {
  onAwaitingClinician?: (question: TextKey) => void
  onClinicianAnswered?: () => void
}

type AskBeforeSessionStart = (wait?: ClinicianWait) => Promise<void>

/** Gives the signed-in frame the chance to ask for the notification permission before a first session. */
export const AskBeforeSessionStartContext = createContext<AskBeforeSessionStart>(() => Promise.resolve())

export const useAskBeforeSessionStart = () => use(AskBeforeSessionStartContext)
