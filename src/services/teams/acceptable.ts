import { readNow } from '@/config/queries/read-now'
import { userQueries } from '@/services/users'
import { toClinicTeam } from './clinic-team'
import { invitationIssueOf, type TeamInvitationIssue, type TeamJoinRefusal } from './failures'
import { teamQueries } from './queries'

export type InvitationObstacle = TeamInvitationIssue | TeamJoinRefusal

/**
 * Read anew before anything is ended for an invitation. It comes from the list of the user's own, by its number, or from
 * a mail, by its token. Null when nothing is in the way.
 */
export async function whyNotAcceptable(invitation: number | string): Promise<InvitationObstacle | null> {
  try {
    if (toClinicTeam(await readNow(userQueries.me))) return 'alreadyInClinicTeam'
    if (typeof invitation === 'string') {
      await readNow(teamQueries.invitationPreview(invitation))
      return null
    }
    const open = await readNow(teamQueries.myInvitations)
    return open.some(({ id }) => id === invitation) ? null : 'revoked'
  } catch (error) {
    return invitationIssueOf(error)
  }
}
