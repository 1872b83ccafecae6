import { useId } from 'react'
import { useController, type Control } from 'react-hook-form'
import { FormError } from '@/components/kit/forms/form-error'
import { Label } from '@/components/kit/forms/label'
import { TextArea } from '@/components/kit/text/text-area'
import { t } from '@/i18n'
import { FEEDBACK_MESSAGE_MAX_LENGTH, type FeedbackValues } from '@/services/feedback'

export function MessageField({ control }: { control: Control<FeedbackValues> }) {
  const id = useId()
  const { field, fieldState } = useController({ control, name: 'message' })
  const errorMessage = fieldState.error?.message
  return (
    <div className="grid gap-2">
      <Label htmlFor={id}>{t('feedback.messageLabel')}</Label>
      <TextArea
        {...field}
        id={id}
        maxLength={FEEDBACK_MESSAGE_MAX_LENGTH}
        placeholder={t('feedback.messagePlaceholder')}
        aria-invalid={Boolean(errorMessage)}
        aria-describedby={errorMessage && `${id}-error`}
      />
      <FormError id={`${id}-error`} errorMessage={errorMessage} />
    </div>
  )
}
