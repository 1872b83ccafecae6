import { useEffect, useEffectEvent, useRef, useState, type ContextType } from 'react'
import { queryClient } from '@/config/queries/query-client'
import { useHasSessionToFinish } from '@/services/live-session'
import type { AskBeforeSessionStartContext } from '@/services/notifications'
import { askNotificationPermission, getNotificationPermission, isWebPushAvailable } from '@/services/push'
import { visitQueries } from '@/services/visits'
import { readLocal, writeLocal } from '@/utils/storage/local-storage'
import { pause } from '@/utils/waiting'

const SHOWN_KEY = 'session-start-notification-prompt-shown'
const SHOWN = '1'

/** Some browsers never answer. */
const PERMISSION_TIMEOUT_MS = 15_000

const isWorthAsking = () =>
  !queryClient.getQueryData(visitQueries.active.queryKey) &&
  readLocal(SHOWN_KEY) !== SHOWN &&
  isWebPushAvailable() &&
  getNotificationPermission() === 'default'

/**
 * Asks once in each browser, right before its first session starts. The session waits for the answer, whatever it is.
 * Behind the meeting that "Join & start" has just opened nobody would see the question: there it comes after the session.
 */
export function useNotificationPrompt() {
  const [status, setStatus] = useState<'closed' | 'asking' | 'requesting'>('closed')
  const [isAfterSession, setAfterSession] = useState(false)
  /** The question that a start waits for. The next patient waits for none that comes by itself. */
  const prompt = useRef<{ answered: Promise<void>; release: () => void } | null>(null)
  const isOwed = useRef(false)

  function open({ afterSession }: { afterSession: boolean }) {
    writeLocal(SHOWN_KEY, SHOWN)
    setAfterSession(afterSession)
    setStatus('asking')
  }

  function openBeforeSession() {
    open({ afterSession: false })
    let release = () => {}
    const answered = new Promise<void>((resolve) => (release = resolve))
    prompt.current = { answered, release }
    return prompt.current
  }

  function close() {
    prompt.current?.release()
    prompt.current = null
    setStatus('closed')
  }
  useEffect(() => () => prompt.current?.release(), [])

  const isInSession = useHasSessionToFinish()
  const askAfterSession = useEffectEvent(() => {
    if (isOwed.current && isWorthAsking()) open({ afterSession: true })
  })
  useEffect(() => {
    if (!isInSession) askAfterSession()
  }, [isInSession])

  const askBeforeSessionStart: ContextType<typeof AskBeforeSessionStartContext> = async (isInMeeting) => {
    if (!prompt.current && !isWorthAsking()) return
    // Not every browser says at once that the meeting's tab covers this one.
    isOwed.current = isInMeeting || document.visibilityState !== 'visible'
    if (!isOwed.current) await (prompt.current ?? openBeforeSession()).answered
  }

  async function allow() {
    setStatus('requesting')
    await Promise.race([askNotificationPermission().catch(() => {}), pause(PERMISSION_TIMEOUT_MS)])
    close()
  }

  return { status, isAfterSession, askBeforeSessionStart, allow, close }
}
