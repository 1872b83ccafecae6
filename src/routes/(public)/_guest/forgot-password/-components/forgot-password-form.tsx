import { zodResolver } from '@hookform/resolvers/zod'
import { useForm } from 'react-hook-form'
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { FormField } from '@/components/kit/forms/form-field'
import { t } from '@/i18n'
import { useForgotPasswordMutation } from '@/services/auth'
import { forgotPasswordFormSchema } from '@/services/users'
import { EmailInput } from '../../-components/email-input'
import { showRefusal } from '../../-sign-in/show-refusal'

export function ForgotPasswordForm({ onSuccess }: { onSuccess: () => void }) {
  const forgotPassword = useForgotPasswordMutation()
  const { control, handleSubmit, setError, formState } = useForm({
    resolver: zodResolver(forgotPasswordFormSchema()),
    mode: 'onTouched',
    defaultValues: { email: '' },
  })

  const submit = ({ email }: { email: string }) =>
    forgotPassword.mutate(email, {
      onSuccess,
      onError: (error) =>
        showRefusal(error, {
          setError,
          shownAt: { email: 'email' },
          showText: toast.error,
          fallback: t('forgotPassword.error'),
        }),
    })

  return (
    <FormFrame
      className="flex flex-col gap-3"
      isSending={forgotPassword.isPending}
      onSubmit={handleSubmit(submit)}
    >
      <FormField control={control} name="email" label={t('forgotPassword.emailLabel')} hasRoomForError>
        {(field) => <EmailInput {...field} />}
      </FormField>
      <Button
        type="submit"
        size="lg"
        disabled={!formState.isValid}
        isLoading={forgotPassword.isPending || formState.isSubmitting}
      >
        {t('forgotPassword.submitButton')}
      </Button>
    </FormFrame>
  )
}
