import { useNavigate } from '@tanstack/react-router'
import { useRef, useState } from 'react'
import { queryClient } from '@/config/queries/query-client'
import { endCurrentSession, isSessionHeld } from '@/services/auth'
import { fetchMe, userQueries, type CurrentUser } from '@/services/users'
import { useEnterApplication } from './use-enter-application'
import { useRefuseHandoff } from './use-refuse-handoff'

/** Somebody else than before has been signed in, and has not said yet that this was meant. */
export type Succession = {
  previous: CurrentUser
  arrived: CurrentUser
  goOn: () => void
  signOut: () => Promise<void>
}

/**
 * A link that signs in may come from anybody, with a code of their own account. So it never ends a session in which
 * somebody records, and whoever finds another person signed in than before is told, before anything opens.
 */
export function useHandoffEntry(redirect: string | undefined) {
  const previousUser = useRef<CurrentUser>(undefined)
  const [succession, setSuccession] = useState<Succession>()
  const refuse = useRefuseHandoff()
  const navigate = useNavigate()

  const signOut = async () => {
    await endCurrentSession({ force: true })
    await navigate({ to: '/login', replace: true })
  }

  const { enterApplication } = useEnterApplication({
    redirect,
    beforeLeaving: async () => {
      const previous = previousUser.current
      if (!previous) return
      const arrived = await queryClient.ensureQueryData(userQueries.me)
      if (arrived.id === previous.id) return
      await new Promise<void>((goOn) => setSuccession({ previous, arrived, goOn, signOut }))
    },
  })

  /** To be asked before the code is used. */
  const mayTakeOver = async () => {
    if (await isSessionHeld()) {
      await refuse('login.sessionHeld', redirect)
      return false
    }
    previousUser.current = await fetchMe({ skipAuthRedirect: true }).catch(() => undefined)
    return true
  }
  return { mayTakeOver, enterApplication, refuse, succession }
}
