import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { Icons } from '@/components/kit/foundations/icons'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { SettingsRow } from '@/components/settings/settings-row'
import { applyBackendFieldErrors } from '@/config/forms/form-errors'
import { t } from '@/i18n'
import { profileFormSchema, useUpdateProfile, type CurrentUser } from '@/services/users'

export function ProfileNameRow({ user }: { user: CurrentUser }) {
  const [isEditing, setEditing] = useState(false)
  if (isEditing) return <NameEditor user={user} onClose={() => setEditing(false)} />
  return (
    <SettingsRow title={t('settings.profile.nameLabel')} description={user.name}>
      <Button variant="secondary" size="sm" PrefixIcon={<Icons.Pencil />} onClick={() => setEditing(true)}>
        {t('common.edit')}
      </Button>
    </SettingsRow>
  )
}

function NameEditor({ user, onClose }: { user: CurrentUser; onClose: () => void }) {
  const { mutate: updateProfile, isPending } = useUpdateProfile()
  const form = useSchemaForm({ schema: profileFormSchema, defaultValues: { name: user.name } })

  const save = form.handleSubmit(({ name }) =>
    updateProfile(
      { userId: user.id, name },
      {
        onSuccess: () => {
          notifyToast('success', t('settings.profile.saveSuccess'))
          onClose()
        },
        onError: (error) => applyBackendFieldErrors(error, form, t('settings.profile.saveError')),
      },
    ),
  )

  return (
    <SettingsRow
      title={t('settings.profile.nameLabel')}
      footerContent={
        <form noValidate className="flex flex-wrap items-start gap-2" onSubmit={(event) => void save(event)}>
          <FormField
            control={form.control}
            name="name"
            label={t('settings.profile.nameLabel')}
            isLabelHidden
            className="w-full md:max-w-sm"
          >
            {(field) => (
              // "Edit" was just pressed for it.
              // oxlint-disable-next-line jsx-a11y/no-autofocus
              <Input {...field} size="xs" autoFocus autoComplete="name" />
            )}
          </FormField>
          <Button type="submit" size="sm" isLoading={isPending}>
            {t('common.save')}
          </Button>
          <Button variant="secondary" size="sm" disabled={isPending} onClick={onClose}>
            {t('common.cancel')}
          </Button>
        </form>
      }
    />
  )
}
