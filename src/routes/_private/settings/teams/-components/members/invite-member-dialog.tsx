import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { TeamRoleSelect } from '@/components/teams/team-role-select'
import { applyBackendFieldErrors } from '@/config/forms/form-errors'
import { t } from '@/i18n'
import {
  assignableTeamRoles,
  DEFAULT_TEAM_INVITATION,
  INVITATION_SEND_FAILURE,
  invitationSendFailureOf,
  teamInviteSchema,
  useCreateTeamInvitation,
  type ClinicTeam,
} from '@/services/teams'

export function InviteMemberDialog({ team }: { team: ClinicTeam }) {
  const [isOpen, setOpen] = useState(false)
  const invite = useCreateTeamInvitation({
    onSuccess: (_, { email }) => notifyToast('success', t('teams.settings.inviteDialog.success', { email })),
  })
  return (
    <Dialog.Root open={isOpen} onOpenChange={setOpen}>
      <Dialog.Trigger asChild>
        <Button size="sm" PrefixIcon={<Icons.UserPlus />}>
          {t('teams.settings.members.invite')}
        </Button>
      </Dialog.Trigger>
      <Dialog.Content isDismissible={!invite.isPending}>
        <Dialog.Header>
          <Dialog.Title>
            {t('teams.settings.inviteDialog.title', {
              team: team.name ?? t('teams.paymentFailed.fallbackTeam'),
            })}
          </Dialog.Title>
          <Dialog.Description>{t('teams.settings.inviteDialog.helper')}</Dialog.Description>
        </Dialog.Header>
        <InviteMemberForm team={team} invite={invite} onInvited={() => setOpen(false)} />
      </Dialog.Content>
    </Dialog.Root>
  )
}

type InviteMemberFormProps = {
  team: ClinicTeam
  invite: ReturnType<typeof useCreateTeamInvitation>
  onInvited: () => void
}

function InviteMemberForm({ team, invite, onInvited }: InviteMemberFormProps) {
  const [schema] = useState(teamInviteSchema)
  const form = useSchemaForm({ schema, defaultValues: DEFAULT_TEAM_INVITATION, mode: 'onTouched' })
  const refuse = (error: Error) => {
    if (invitationSendFailureOf(error) === INVITATION_SEND_FAILURE.alreadyMember) {
      form.setError(
        'email',
        { message: t('teams.settings.inviteDialog.alreadyMember') },
        { shouldFocus: true },
      )
    } else applyBackendFieldErrors(error, form, t('teams.settings.inviteDialog.error'))
  }
  return (
    <Form
      form={form}
      onSubmit={(invitation) => invite.mutateAsync(invitation).then(onInvited, refuse)}
      footer={
        <Dialog.Footer>
          <Dialog.Close asChild>
            <Button variant="secondary" disabled={invite.isPending}>
              {t('common.cancel')}
            </Button>
          </Dialog.Close>
          <Button type="submit" isLoading={invite.isPending}>
            {t('teams.settings.inviteDialog.submit')}
          </Button>
        </Dialog.Footer>
      }
    >
      <FormField
        control={form.control}
        name="email"
        label={t('teams.settings.inviteDialog.email')}
        isRequired
        hasRoomForError
      >
        {(field) => (
          <Input {...field} type="email" placeholder={t('teams.settings.inviteDialog.emailPlaceholder')} />
        )}
      </FormField>
      <FormField control={form.control} name="role" label={t('teams.settings.inviteDialog.role')}>
        {(field) => (
          <TeamRoleSelect
            {...field}
            roles={assignableTeamRoles(team.role)}
            hasDescriptions
            className="w-full"
          />
        )}
      </FormField>
    </Form>
  )
}
