import { matchQuery, type QueryFilters } from '@tanstack/react-query'
import { useEffectEvent, useLayoutEffect, useRef } from 'react'
import { queryClient } from '@/config/queries/query-client'
import { forgetRemindersOfClinic } from '@/services/appointments'
import { isAnyFileSending } from '@/services/audio-upload'
import { useEndSessionIfClosed } from '@/services/live-session'
import { canSeePatients, toClinicTeam } from '@/services/teams'
import { losesWords, tellOfLostWords, tellOfRefusedFiles, workLostBy } from '@/services/unfinished-work'
import { refreshMe, TEAM_ROLE, useMe, userQueries, type CurrentUser } from '@/services/users'
import { onStoredElsewhere, writeLocal } from '@/utils/storage/local-storage'

const workspaceOf = (user: CurrentUser) => ({
  teamId: user.teamId,
  clinic: toClinicTeam(user)?.name,
  isInClinic: toClinicTeam(user) !== null,
  agreementAcceptedAt: user.baaAcceptedAt,
  role: user.teamRole,
  seesPatients: canSeePatients(toClinicTeam(user)?.role ?? null),
  seesEveryPatient: user.seesEveryPatient,
})
type Workspace = ReturnType<typeof workspaceOf>

/** Who founds a clinic takes their workspace along. */
function isSameWorkspace(before: Workspace, now: Workspace) {
  if (before.teamId !== null && now.teamId !== null) return before.teamId === now.teamId
  // The backend doesn't say which workspace it is. A clinic's name may be changed; its agreement stays the same then.
  if (before.isInClinic !== now.isInClinic) return now.isInClinic && now.role === TEAM_ROLE.owner
  return before.clinic === now.clinic || before.agreementAcceptedAt === now.agreementAcceptedAt
}

type Effect = 'readAnew' | 'check' | 'forget'

/** What follows for everything that was read before. */
export function effectOfChange(before: Workspace, now: Workspace): 'nothing' | Effect {
  if (!isSameWorkspace(before, now) || (before.seesPatients && !now.seesPatients)) return 'forget'
  if (before.isInClinic !== now.isInClinic || (before.seesEveryPatient && !now.seesEveryPatient))
    return 'check'
  const isSame = before.clinic === now.clinic && before.role === now.role
  return isSame && before.seesEveryPatient === now.seesEveryPatient ? 'nothing' : 'readAnew'
}

const FOLLOW: Record<Effect, (records: QueryFilters) => Promise<void>> = {
  readAnew: (records) => queryClient.invalidateQueries(records),
  /** What is on screen stays until the backend refuses it: most is still open to them, and they may be writing there. */
  check: async (records) => {
    await queryClient.resetQueries({ ...records, type: 'inactive' })
    await queryClient.invalidateQueries(records)
  },
  forget: (records) => queryClient.resetQueries(records),
}

/** To a patient, or as the recording of a session, which goes on whatever page is open. */
const isAnyFileOnItsWay = () =>
  isAnyFileSending() || workLostBy('leavingPage').some(({ kind }) => kind === 'file')

/** Pages go with their records, and so does what was being written there. */
async function follow(effect: Effect, records: QueryFilters) {
  const isWriting = losesWords('leavingPage')
  if (effect === 'forget') {
    if (isAnyFileOnItsWay()) tellOfRefusedFiles()
    forgetRemindersOfClinic()
  }
  await FOLLOW[effect](records)
  if (isWriting && !losesWords('leavingPage')) tellOfLostWords('pageClosed')
}

/** Tells the other windows of this browser. */
const CHANGED_KEY = 'halvend.workspace-changed'
onStoredElsewhere(CHANGED_KEY, () => void refreshMe())

/**
 * After a clinic was joined or left, or a role has changed, in whatever window or by whomever: what belongs to the old
 * workspace is forgotten, not only read anew, and so is a session whose record is closed by now. Stands behind all
 * pages: the mailed invitation has one of its own.
 */
export function useFollowWorkspace() {
  const { data: workspace } = useMe({ select: workspaceOf, enabled: false })
  const known = useRef<Workspace>(undefined)
  const endSessionIfClosed = useEffectEvent(useEndSessionIfClosed())
  // Before the pages follow, while they still know what was typed in them.
  useLayoutEffect(() => {
    const effect = known.current && workspace ? effectOfChange(known.current, workspace) : 'nothing'
    known.current = workspace
    if (effect === 'nothing') return
    writeLocal(CHANGED_KEY, String(Date.now()))
    const others: QueryFilters = {
      predicate: (query) => !query.meta?.isOfBrowser && !matchQuery(userQueries.me, query),
    }
    void follow(effect, others)
    void endSessionIfClosed()
  }, [workspace])
}
