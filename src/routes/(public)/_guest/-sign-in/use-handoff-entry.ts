import { useNavigate } from '@tanstack/react-router'
import { useRef, useState } from 'react'
import { queryClient, shouldRetryQuery } from '@/config/queries/query-client'
import {
  doubtSession,
  endCurrentSession,
  isSessionHeld,
  isSignOutUnsent,
  lastUserOfBrowser,
} from '@/services/auth'
import { fetchMe, type CurrentUser } from '@/services/users'
import { useEnterApplication } from './use-enter-application'
import { useRefuseHandoff } from './use-refuse-handoff'

/** Somebody else than before has been signed in, and has not said yet that this was meant. */
export type Succession = {
  /** Not known when their session had ended unnoticed. */
  previous: CurrentUser | undefined
  arrived: CurrentUser
  goOn: () => void
  signOut: () => Promise<void>
}

type Before = { user?: CurrentUser; isSame: (arrived: CurrentUser) => boolean }

const whoIsHere = () => fetchMe({ skipAuthRedirect: true })

/**
 * A link that signs in may come from anybody, with a code of their own account. So it never ends a session in which
 * somebody records, and whoever finds another person signed in than before is told, before anything opens. Until
 * they agree, nobody is signed in: neither after a reload nor in another tab.
 */
export function useHandoffEntry(redirect: string | undefined) {
  const before = useRef<Before>({ isSame: () => true })
  const [succession, setSuccession] = useState<Succession>()
  const refuse = useRefuseHandoff()
  const navigate = useNavigate()
  const { enterApplication } = useEnterApplication({ redirect })

  const signOut = async () => {
    await endCurrentSession({ force: true })
    await navigate({ to: '/login', replace: true })
  }

  /** To be asked before the code is used. */
  const mayTakeOver = async () => {
    if (await isSessionHeld()) {
      await refuse('login.sessionHeld', redirect)
      return false
    }
    before.current = await whoWasHere()
    return true
  }

  const enter = async () => {
    const arrived = await whoHasArrived()
    if (before.current.isSame(arrived)) return enterApplication()
    await doubtSession()
    setSuccession({ previous: before.current.user, arrived, goOn: enterApplication, signOut })
  }
  return { mayTakeOver, enter, refuse, succession }
}

async function whoHasArrived() {
  try {
    const arrival = { queryKey: ['arrival'], queryFn: whoIsHere, staleTime: 0, retry: shouldRetryQuery }
    return await queryClient.fetchQuery(arrival)
  } catch (error) {
    await doubtSession()
    throw error
  }
}

async function whoWasHere(): Promise<Before> {
  // The browser still holds the cookie of a session that was to end, or of which nobody has said that it was meant.
  if (isSignOutUnsent()) return { isSame: () => false }
  const user = await whoIsHere().catch(() => undefined)
  const id = user ? String(user.id) : lastUserOfBrowser()
  return { user, isSame: (arrived) => id === undefined || id === String(arrived.id) }
}
