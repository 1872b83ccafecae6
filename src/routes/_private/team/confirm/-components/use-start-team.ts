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
import { refreshMe } from '@/services/users'

/** Creates the team under its legal name and invites everybody of the draft. */
export function useStartTeam({ name: team, invitations }: TeamSetupDraft) {
  const navigate = useNavigate()
  const { mutateAsync: createTeam } = useCreateClinicTeam()

  return useDomainMutation(
    async (legalName: string, step): Promise<FailedInvitation[]> => {
      try {
        await step(() => createTeam({ name: team, legalName, acceptBaa: true }))
      } catch (error) {
        if (!joinRefusalOf(error)) throw error
        // The first answer was lost: the team is there, and nobody was invited yet.
        enterOwnClinic(team)
        await step(refreshMe)
        return invitations.map(({ email }) => ({ email, reason: INVITATION_SEND_FAILURE.other }))
      }
      const answers = await step(() => Promise.all(invitations.map(sendInvitation)))
      return answers.filter((failure) => failure !== null)
    },
    {
      hasOwnLimit: true, // each of its requests ends by itself
      onSuccess: (failures) => {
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
