import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { ownRequest } from '@/config/backend/own-request'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { t } from '@/i18n'
import {
  enterOwnClinic,
  finishTeamSetup,
  INVITATION_SEND_FAILURE,
  invitationSendFailureOf,
  inviteToTeam,
  joinRefusalOf,
  useCreateClinicTeam,
  type FailedInvitation,
  type TeamSetupDraft,
} from '@/services/teams'
import { toClinicTeam } from '@/services/teams/records'
import { refreshMe } from '@/services/users'
import { TEAM_ROLE } from '@/services/users/records'
import { loadMe } from '../../../signed-in-user'

/** Creates the team under its legal name and invites everybody of the draft. */
export function useStartTeam({ name: team, invitations }: TeamSetupDraft) {
  const navigate = useNavigate()
  const { mutateAsync: createTeam } = useCreateClinicTeam()

  return useDomainMutation(
    async (legalName: string, step): Promise<FailedInvitation[] | null> => {
      try {
        await step(() => createTeam({ name: team, legalName, acceptBaa: true }))
      } catch (error) {
        if (!joinRefusalOf(error)) throw error
        await step(refreshMe)
        const clinic = toClinicTeam(await step(loadMe))
        if (clinic && (clinic.role !== TEAM_ROLE.owner || clinic.name !== team)) return null // joined elsewhere
        // The first answer was lost: the team is there, and nobody was invited yet.
        enterOwnClinic(team)
        return invitations.map(({ email }) => ({ email, reason: INVITATION_SEND_FAILURE.other }))
      }
      const answers = await step(() => Promise.all(invitations.map(sendInvitation)))
      return answers.filter((failure) => failure !== null)
    },
    {
      hasOwnLimit: true, // each of its requests ends by itself
      onSuccess: (failures) => {
        if (!failures) {
          toast.error(t('teams.invitation.refused.alreadyInClinicTeam', { team }))
          void navigate({ to: '/', replace: true })
          return
        }
        if (failures.length > 0) {
          toast.warning(t('teams.payment.errors.invitationsFailed', { count: failures.length, team }))
        } else toast.success(t('teams.payment.success'))
        finishTeamSetup(failures)
        void navigate({ to: '/team/ready' })
      },
    },
  )
}

const sendInvitation = ({ email, role }: TeamSetupDraft['invitations'][number]) =>
  ownRequest((step) => inviteToTeam({ email: email.trim(), role }, step)).then(
    () => null,
    (error: unknown): FailedInvitation => ({ email, reason: invitationSendFailureOf(error) }),
  )
