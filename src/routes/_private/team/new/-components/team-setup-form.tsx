import { useState } from 'react'
import { useFieldArray, type Control } from 'react-hook-form'
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { Label } from '@/components/kit/forms/label'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { Icons } from '@/components/kit/foundations/icons'
import { RolePermissionsDisclosure } from '@/components/teams/role-permissions-disclosure'
import { TeamRoleSelect } from '@/components/teams/team-role-select'
import { t } from '@/i18n'
import {
  DEFAULT_TEAM_INVITATION,
  hasInvitationEmail,
  TEAM_ROLE_OPTIONS,
  teamSetupFormSchema,
  type TeamSetupDraft,
} from '@/services/teams'

const EVERY_ROLE = TEAM_ROLE_OPTIONS.map(({ value }) => value)

type TeamSetupFormProps = {
  defaultValues: TeamSetupDraft
  ownerEmail: string
  onSubmit: (draft: TeamSetupDraft) => void
}

export function TeamSetupForm({ defaultValues, ownerEmail, onSubmit }: TeamSetupFormProps) {
  const [schema] = useState(() => teamSetupFormSchema(ownerEmail))
  const form = useSchemaForm({ schema, defaultValues, mode: 'onTouched' })
  return (
    <Form
      form={form}
      onSubmit={async ({ name, invitations }) =>
        onSubmit({ name, invitations: invitations.filter(hasInvitationEmail) })
      }
      footer={
        <Button type="submit" size="lg" className="w-full">
          {t('teams.setup.continueToBaa')}
        </Button>
      }
    >
      <div className="grid gap-1.5">
        <Label htmlFor="team-setup-role">{t('teams.setup.yourRole')}</Label>
        <Input id="team-setup-role" size="sm" disabled value={t('teams.roles.owner.label')} />
      </div>
      <FormField control={form.control} name="name" label={t('teams.setup.name')} isRequired hasRoomForError>
        {(field) => (
          <Input
            {...field}
            size="sm"
            autoComplete="organization"
            placeholder={t('teams.setup.namePlaceholder')}
          />
        )}
      </FormField>
      <section className="grid gap-3">
        <h2 className="font-semibold">{t('teams.setup.invite.title')}</h2>
        <p className="text-sm text-base-foreground-muted">{t('teams.setup.invite.helper')}</p>
        <RolePermissionsDisclosure>
          <TeamRolesReference />
        </RolePermissionsDisclosure>
        <InvitationRows control={form.control} />
      </section>
    </Form>
  )
}

const TeamRolesReference = () => (
  <dl className="grid gap-3">
    {TEAM_ROLE_OPTIONS.map(({ value, labelKey, permissionsKey }) => (
      <div key={value}>
        <dt className="font-medium text-base-foreground">{t(labelKey)}</dt>
        <dd>{t(permissionsKey)}</dd>
      </div>
    ))}
  </dl>
)

function InvitationRows({ control }: { control: Control<TeamSetupDraft, unknown, TeamSetupDraft> }) {
  const { fields, append, remove } = useFieldArray({ control, name: 'invitations' })
  return (
    <>
      {fields.map(({ id }, index) => (
        <div key={id} className="grid grid-cols-[minmax(0,1fr)_auto] gap-2 sm:flex sm:items-start">
          <FormField
            control={control}
            name={`invitations.${index}.email`}
            label={t('teams.setup.invite.email')}
            isLabelHidden
            className="max-sm:col-span-2 sm:grow"
          >
            {(field) => (
              <Input
                {...field}
                type="email"
                size="sm"
                placeholder={t('teams.setup.invite.emailPlaceholder')}
              />
            )}
          </FormField>
          <FormField
            control={control}
            name={`invitations.${index}.role`}
            label={t('teams.setup.invite.role')}
            isLabelHidden
            className="sm:w-44"
          >
            {(field) => <TeamRoleSelect {...field} roles={EVERY_ROLE} hasDescriptions className="w-full" />}
          </FormField>
          <IconButton
            size="sm"
            icon={<Icons.Trash2 />}
            aria-label={t('teams.setup.invite.remove')}
            disabled={fields.length === 1}
            onClick={() => remove(index)}
          />
        </div>
      ))}
      <Button
        variant="secondary"
        size="sm"
        PrefixIcon={<Icons.Plus />}
        className="justify-self-start"
        onClick={() => append(DEFAULT_TEAM_INVITATION)}
      >
        {t('teams.setup.invite.addAnother')}
      </Button>
    </>
  )
}
