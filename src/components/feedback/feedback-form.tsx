import { zodResolver } from '@hookform/resolvers/zod'
import { useLocation } from '@tanstack/react-router'
import { useForm } from 'react-hook-form'
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { Dialog } from '@/components/kit/overlays/dialog'
import { failureText } from '@/config/queries/own-change'
import { t } from '@/i18n'
import { feedbackFormSchema, useSendFeedback, type FeedbackValues } from '@/services/feedback'
import { useUnfinishedWork } from '@/services/unfinished-work'
import { AttachmentField } from './attachment-field'
import { CategoryField } from './category-field'
import { MessageField } from './message-field'

type FeedbackFormProps = { open: boolean; onOpenChange: (isOpen: boolean) => void }

/** The dialog in which people tell us what they think. Its content starts anew with every opening. */
export const FeedbackForm = ({ open, onOpenChange }: FeedbackFormProps) => (
  <Dialog.Root open={open} onOpenChange={onOpenChange}>
    <Dialog.Content>
      <Dialog.Header>
        <Dialog.Title>{t('feedback.title')}</Dialog.Title>
        <Dialog.Description>{t('feedback.description')}</Dialog.Description>
      </Dialog.Header>
      <FeedbackFields onSent={() => onOpenChange(false)} />
    </Dialog.Content>
  </Dialog.Root>
)

const EMPTY: FeedbackValues = { category: 'idea', message: '', attachment: null }

function FeedbackFields({ onSent }: { onSent: () => void }) {
  const route = useLocation({ select: ({ pathname }) => pathname })
  const { control, handleSubmit, getValues } = useForm({
    resolver: zodResolver(feedbackFormSchema()),
    reValidateMode: 'onSubmit',
    defaultValues: EMPTY,
  })
  // The dialog belongs to the frame, not to the page behind it.
  useUnfinishedWork({
    kind: 'text',
    isUnfinished: () => getValues('message').trim() !== '',
    isLostBy: (wayOut) => wayOut !== 'leavingPage',
  })
  const { mutate: send, isPending } = useSendFeedback({
    onSuccess: () => toast.success(t('feedback.success')),
    onError: (error) => toast.error(failureText(error, t('feedback.error'))),
  })
  // Closes only the dialog that has sent it, not one that was opened since.
  const submit = handleSubmit((feedback) => send({ ...feedback, route }, { onSuccess: onSent }))
  return (
    <FormFrame
      className="flex flex-col gap-5"
      isSending={isPending}
      onSubmit={submit}
      footer={
        <Dialog.Footer>
          <Dialog.Close asChild>
            <Button variant="secondary">{t('feedback.cancel')}</Button>
          </Dialog.Close>
          <Button type="submit" isLoading={isPending}>
            {t('feedback.submit')}
          </Button>
        </Dialog.Footer>
      }
    >
      <CategoryField control={control} />
      <MessageField control={control} />
      <AttachmentField control={control} />
    </FormFrame>
  )
}
