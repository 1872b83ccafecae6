import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { NameEditor } from '@/components/settings/name-editor'
import { SettingsRow } from '@/components/settings/settings-row'
import { t } from '@/i18n'
import { profileFormSchema, useUpdateProfile, type CurrentUser } from '@/services/users'

export function ProfileNameRow({ user }: { user: CurrentUser }) {
  const [isEditing, setEditing] = useState<boolean>()
  const { mutate: updateProfile, isPending } = useUpdateProfile()
  if (isEditing) {
    return (
      <SettingsRow
        title={t('settings.profile.nameLabel')}
        footerContent={
          <NameEditor
            label={t('settings.profile.nameLabel')}
            name={user.name}
            schema={profileFormSchema()}
            autoComplete="name"
            isSaving={isPending}
            save={({ name }, answer) => updateProfile({ userId: user.id, name }, answer)}
            savedText="settings.profile.saveSuccess"
            errorText="settings.profile.saveError"
            onClose={() => setEditing(false)}
          />
        }
      />
    )
  }
  return (
    <SettingsRow title={t('settings.profile.nameLabel')} description={user.name}>
      <Button
        variant="secondary"
        size="sm"
        PrefixIcon={<Icons.Pencil />}
        // The focus comes back from the editor.
        // oxlint-disable-next-line jsx-a11y/no-autofocus
        autoFocus={isEditing === false}
        onClick={() => setEditing(true)}
      >
        {t('common.edit')}
      </Button>
    </SettingsRow>
  )
}
