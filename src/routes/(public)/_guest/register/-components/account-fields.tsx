import type { ReactNode } from 'react'
import { useFormState, type UseFormReturn } from 'react-hook-form'
import { Input } from '@/components/kit/forms/input'
import { t } from '@/i18n'
import { FORM_TEXT_MAX_LENGTH, PASSWORD_MAX_LENGTH } from '@/services/users'
import { EmailInput } from '../../-components/email-input'
import { FormField } from '../../-components/form-field'
import { PasswordInput } from '../../-components/password-input'
import type { RegisterValues } from '../register-values'

type AccountFieldsProps = { form: UseFormReturn<RegisterValues>; lockedEmail?: string }

export function AccountFields({ form, lockedEmail }: AccountFieldsProps) {
  const { register, control } = form
  const { errors } = useFormState({ control })
  return (
    <div className="flex flex-col gap-3">
      <FormField label={t('form.name')} isRequired errorMessage={errors.fullName?.message}>
        {(field) => (
          <Input {...field} {...register('fullName')} autoComplete="name" maxLength={FORM_TEXT_MAX_LENGTH} />
        )}
      </FormField>
      <FormField
        label={t('form.email')}
        isRequired
        errorMessage={errors.email?.message}
        explanation={
          lockedEmail && !errors.email ? (
            <p className="text-sm text-base-foreground-muted">{t('register.emailLockedInvited')}</p>
          ) : undefined
        }
      >
        {(field) => <EmailInput {...field} {...register('email')} readOnly={Boolean(lockedEmail)} />}
      </FormField>
      <FormField label={t('form.password')} isRequired errorMessage={errors.password?.message}>
        {(field) => (
          <PasswordInput
            {...field}
            {...register('password')}
            autoComplete="new-password"
            maxLength={PASSWORD_MAX_LENGTH}
          />
        )}
      </FormField>
      <FormField label={<OptionalLabel>{t('form.company')}</OptionalLabel>}>
        {(field) => (
          <Input
            {...field}
            {...register('company')}
            autoComplete="organization"
            maxLength={FORM_TEXT_MAX_LENGTH}
          />
        )}
      </FormField>
      <FormField label={<OptionalLabel>{t('form.referralSource')}</OptionalLabel>}>
        {(field) => (
          <Input {...field} {...register('referral')} autoComplete="off" maxLength={FORM_TEXT_MAX_LENGTH} />
        )}
      </FormField>
    </div>
  )
}

const OptionalLabel = ({ children }: { children: ReactNode }) => (
  <>
    {children} <span className="font-normal text-base-foreground-placeholder">{t('form.optional')}</span>
  </>
)
