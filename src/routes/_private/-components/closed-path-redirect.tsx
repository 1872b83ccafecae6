import { Navigate, useLocation } from '@tanstack/react-router'
import { useLayoutEffect } from 'react'
import { useHasLiveVisit } from '@/services/live-session'
import { losesWords, tellOfLostWords } from '@/services/unfinished-work'
import { useMe } from '@/services/users'
import { useFinishBeforeClosing, useMayRecord } from '@/services/workspace'
import { pathInsteadOf } from '../open-paths'

/**
 * The guard looks when a page opens; the user's agreement or role may change while it is open. Somebody who comes
 * back to the window finds what is theirs by now, once what they had open is saved.
 */
export function ClosedPathRedirect() {
  const path = useLocation({ select: ({ pathname }) => pathname })
  const { data: user, dataUpdatedAt } = useMe()
  const isInSession = useHasLiveVisit()
  const mayRecord = useMayRecord()
  const isFinished = useFinishBeforeClosing(!mayRecord)
  const to = user && pathInsteadOf(path, user, { knownAt: dataUpdatedAt, isInSession })
  const isClosing = to !== undefined && (mayRecord || isFinished)
  useLayoutEffect(() => {
    if (isClosing && losesWords('leavingPage')) tellOfLostWords('pageClosed')
  }, [isClosing])
  return isClosing ? <Navigate to={to} replace ignoreBlocker /> : null
}
