import { zodResolver } from '@hookform/resolvers/zod'
import { useNavigate } from '@tanstack/react-router'
import { useForm } from 'react-hook-form'
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { FormField } from '@/components/kit/forms/form-field'
import { PasswordRequirements } from '@/components/kit/forms/password-requirements'
import { apiErrorCode } from '@/config/backend/api-error-code'
import { t } from '@/i18n'
import { useResetPasswordMutation } from '@/services/auth'
import { resetPasswordFormSchema } from '@/services/users'
import { PasswordInput } from '../../-components/password-input'
import { showRefusal } from '../../-sign-in/show-refusal'

type ResetPasswordFormProps = { email: string; token: string }

export function ResetPasswordForm({ email, token }: ResetPasswordFormProps) {
  const navigate = useNavigate()
  const resetPassword = useResetPasswordMutation()
  const { control, register, handleSubmit, setError, trigger, formState } = useForm({
    resolver: zodResolver(resetPasswordFormSchema()),
    mode: 'onTouched',
    defaultValues: { email, token, password: '', passwordConfirmation: '' },
  })
  const { isValid, isSubmitting, touchedFields } = formState
  const compareAgain = () => {
    if (touchedFields.passwordConfirmation) void trigger('passwordConfirmation')
  }

  const submit = ({ password }: { password: string }) =>
    resetPassword.mutate(
      { email, password, token },
      {
        onSuccess: () => {
          toast.success(t('resetPassword.successMessage'))
          void navigate({ to: '/login' })
        },
        onError: (error) =>
          apiErrorCode(error) === 'invalid_password_reset_token'
            ? toast.error(t('resetPassword.invalidToken'))
            : showRefusal(error, {
                setError,
                shownAt: { password_confirmation: 'passwordConfirmation' },
                showText: toast.error,
                fallback: t('resetPassword.error'),
              }),
      },
    )

  return (
    <FormFrame
      className="flex flex-col gap-3"
      isSending={resetPassword.isPending}
      onSubmit={handleSubmit(submit)}
    >
      <input type="hidden" {...register('token')} />
      {/* Tells the password manager whose password changes. */}
      <input hidden readOnly type="email" autoComplete="username" {...register('email')} />
      <FormField
        control={control}
        name="password"
        label={t('resetPassword.passwordLabel')}
        explanation={<PasswordRequirements control={control} name="password" />}
      >
        {(field) => (
          <PasswordInput
            {...field}
            onChange={(event) => {
              field.onChange(event)
              compareAgain()
            }}
            autoComplete="new-password"
          />
        )}
      </FormField>
      <FormField
        control={control}
        name="passwordConfirmation"
        label={t('resetPassword.confirmPasswordLabel')}
        hasRoomForError
      >
        {(field) => <PasswordInput {...field} autoComplete="new-password" />}
      </FormField>
      <Button type="submit" size="lg" disabled={!isValid} isLoading={resetPassword.isPending || isSubmitting}>
        {t('resetPassword.submitButton')}
      </Button>
    </FormFrame>
  )
}
