import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { readNow } from '@/config/queries/read-now'
import { t } from '@/i18n'
import {
  finishTeamSetup,
  invitationSendFailureOf,
  inviteToTeam,
  joinRefusalOf,
  toClinicTeam,
  useCreateClinicTeam,
  type FailedInvitation,
  type TeamSetupDraft,
} from '@/services/teams'
import { userQueries } from '@/services/users'

/** Or they joined a clinic meanwhile, in another window. */
type Outcome = { failures: FailedInvitation[] } | { alreadyIn: string }

/** Creates the team under its legal name and invites everybody of the draft. */
export function useStartTeam({ name: team, invitations }: TeamSetupDraft) {
  const navigate = useNavigate()
  const { mutateAsync: createTeam } = useCreateClinicTeam()

  return useDomainMutation(
    async (legalName: string, step): Promise<Outcome> => {
      try {
        await step(() => createTeam({ name: team, legalName, acceptBaa: true }))
      } catch (error) {
        if (!joinRefusalOf(error)) throw error
        const clinic = toClinicTeam(await step(() => readNow(userQueries.me)))
        return { alreadyIn: clinic?.name ?? t('teams.paymentFailed.fallbackTeam') }
      }
      const answers = await step(() => Promise.all(invitations.map(sendInvitation)))
      return { failures: answers.filter((failure) => failure !== null) }
    },
    {
      hasOwnLimit: true, // each of its requests ends by itself
      onSuccess: (outcome) => {
        if ('alreadyIn' in outcome) {
          toast.error(t('teams.invitation.refused.alreadyInThisTeam', { team: outcome.alreadyIn }))
          void navigate({ to: '/', replace: true })
          return
        }
        const { failures } = outcome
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
