import { matchQuery } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { queryClient } from '@/config/queries/query-client'
import { useMe, userQueries, type CurrentUser } from '@/services/users'

const workspaceOf = ({ teamKind, teamName, teamRole, seesEveryPatient }: CurrentUser) =>
  JSON.stringify([teamKind, teamName, teamRole, seesEveryPatient])

/**
 * Joining or leaving a clinic puts other records in the place of those that were read, and another role opens or
 * closes some. Everything is asked for anew, except the user, who told of it.
 */
export function useFollowWorkspace() {
  const { data: workspace } = useMe({ select: workspaceOf })
  const known = useRef<string>(undefined)
  useEffect(() => {
    const hasChanged = known.current !== undefined && workspace !== undefined && known.current !== workspace
    known.current = workspace
    if (!hasChanged) return
    void queryClient.invalidateQueries({ predicate: (query) => !matchQuery(userQueries.me, query) })
  }, [workspace])
}
