import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { t } from '@/i18n'
import {
  finishTeamSetup,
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
    async (legalName: string, step): Promise<FailedInvitation[] | null> => {
      try {
        await step(() => createTeam({ name: team, legalName, acceptBaa: true }))
      } catch (error) {
        if (!joinRefusalOf(error)) throw error
        await step(refreshMe)
        return null // joined elsewhere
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
  inviteToTeam({ email: email.trim(), role }).then(
    () => null,
    (error: unknown): FailedInvitation => ({ email, reason: invitationSendFailureOf(error) }),
  )
