import { zodResolver } from '@hookform/resolvers/zod'
import { useForm } from 'react-hook-form'
import { Button } from '@/components/kit/actions/button'
import { applyBackendFieldErrors } from '@/config/forms/form-errors'
import { t } from '@/i18n'
import { useForgotPasswordMutation } from '@/services/auth'
import { forgotPasswordFormSchema } from '@/services/users'
import { EmailInput } from '../../-components/email-input'
import { FormField } from '../../-components/form-field'

export function ForgotPasswordForm({ onSuccess }: { onSuccess: () => void }) {
  const forgotPassword = useForgotPasswordMutation()
  const form = useForm({
    resolver: zodResolver(forgotPasswordFormSchema()),
    mode: 'onTouched',
    defaultValues: { email: '' },
  })
  const { register, handleSubmit, formState } = form

  const submit = ({ email }: { email: string }) =>
    forgotPassword.mutate(email, {
      onSuccess,
      onError: (error) => applyBackendFieldErrors(error, form, t('forgotPassword.error')),
    })

  return (
    <form noValidate className="flex flex-col gap-3" onSubmit={handleSubmit(submit)}>
      <FormField label={t('forgotPassword.emailLabel')} errorMessage={formState.errors.email?.message}>
        {(field) => <EmailInput {...field} {...register('email')} />}
      </FormField>
      <Button
        type="submit"
        size="lg"
        disabled={!formState.isValid}
        isLoading={forgotPassword.isPending || formState.isSubmitting}
      >
        {t('forgotPassword.submitButton')}
      </Button>
    </form>
  )
}
