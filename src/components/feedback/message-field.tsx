import type { Control } from 'react-hook-form'
import { FormField } from '@/components/kit/forms/form-field'
import { TextArea } from '@/components/kit/text/text-area'
import { t } from '@/i18n'
import { FEEDBACK_MESSAGE_MAX_LENGTH, type FeedbackValues } from '@/services/feedback'

export const MessageField = ({ control }: { control: Control<FeedbackValues> }) => (
  <FormField control={control} name="message" label={t('feedback.messageLabel')}>
    {(field) => (
      <TextArea
        {...field}
        maxLength={FEEDBACK_MESSAGE_MAX_LENGTH}
        placeholder={t('feedback.messagePlaceholder')}
      />
    )}
  </FormField>
)
