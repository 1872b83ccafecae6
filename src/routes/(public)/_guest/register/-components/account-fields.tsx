import type { ReactNode } from 'react'
import type { UseFormReturn } from 'react-hook-form'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { t } from '@/i18n'
import { FORM_TEXT_MAX_LENGTH, PASSWORD_MAX_LENGTH } from '@/services/users'
import { EmailInput } from '../../-components/email-input'
import { PasswordInput } from '../../-components/password-input'
import type { RegisterValues } from '../register-values'

type AccountFieldsProps = { form: UseFormReturn<RegisterValues>; lockedEmail?: string }

export function AccountFields({ form: { control }, lockedEmail }: AccountFieldsProps) {
  return (
    <div className="flex flex-col gap-3">
      <FormField control={control} name="fullName" label={t('form.name')} isRequired hasRoomForError>
        {(field) => <Input {...field} autoComplete="name" maxLength={FORM_TEXT_MAX_LENGTH} />}
      </FormField>
      <FormField
        control={control}
        name="email"
        label={t('form.email')}
        isRequired
        help={lockedEmail && t('register.emailLockedInvited')}
        hasRoomForError
      >
        {(field) => <EmailInput {...field} readOnly={Boolean(lockedEmail)} />}
      </FormField>
      <FormField control={control} name="password" label={t('form.password')} isRequired hasRoomForError>
        {(field) => <PasswordInput {...field} autoComplete="new-password" maxLength={PASSWORD_MAX_LENGTH} />}
      </FormField>
      <FormField
        control={control}
        name="company"
        label={<OptionalLabel>{t('form.company')}</OptionalLabel>}
        hasRoomForError
      >
        {(field) => <Input {...field} autoComplete="organization" maxLength={FORM_TEXT_MAX_LENGTH} />}
      </FormField>
      <FormField
        control={control}
        name="referral"
        label={<OptionalLabel>{t('form.referralSource')}</OptionalLabel>}
        hasRoomForError
      >
        {(field) => <Input {...field} maxLength={FORM_TEXT_MAX_LENGTH} />}
      </FormField>
    </div>
  )
}

const OptionalLabel = ({ children }: { children: ReactNode }) => (
  <>
    {children} <span className="font-normal text-base-foreground-placeholder">{t('form.optional')}</span>
  </>
)
