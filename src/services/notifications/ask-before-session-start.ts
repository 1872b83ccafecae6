import { createContext, use } from 'react'

type AskBeforeSessionStart = (isInMeeting: boolean) => Promise<void>

/** Gives the signed-in frame the chance to ask for the notification permission before a first session. */
export const AskBeforeSessionStartContext = createContext<AskBeforeSessionStart>(() => Promise.resolve())

export const useAskBeforeSessionStart = () => use(AskBeforeSessionStartContext)
