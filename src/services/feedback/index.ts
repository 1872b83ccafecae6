import { z } from 'zod'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { apiClient } from '@/config/backend/api'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { APP_VERSION } from '@/config/environment/env'
import { t } from '@/i18n'
import { PLATFORM } from '@/utils/client-environment'

/** Pictures and videos, with the endings that a file dialog shows. */
export const FEEDBACK_ATTACHMENT_TYPES = {
  'image/png': ['.png'],
  'image/jpeg': ['.jpg', '.jpeg'],
  'image/gif': ['.gif'],
  'video/mp4': ['.mp4'],
  'video/quicktime': ['.mov'],
  'video/webm': ['.webm'],
}
export const FEEDBACK_ATTACHMENT_MAX_BYTES = 25 * 1024 * 1024
export const FEEDBACK_MESSAGE_MAX_LENGTH = 2_000
const FEEDBACK_MESSAGE_MIN_LENGTH = 3

/** Made when its form is, so that its messages are in the language of that moment. */
export const feedbackFormSchema = () =>
  z.object({
    category: z.enum(['bug', 'idea', 'other']),
    message: z
      .string()
      .trim()
      .min(FEEDBACK_MESSAGE_MIN_LENGTH, t('form.errors.tooShort', { minimum: FEEDBACK_MESSAGE_MIN_LENGTH }))
      .max(FEEDBACK_MESSAGE_MAX_LENGTH, t('form.errors.tooLong', { maximum: FEEDBACK_MESSAGE_MAX_LENGTH })),
    attachment: z.instanceof(File).nullable(),
  })
export type FeedbackValues = z.infer<ReturnType<typeof feedbackFormSchema>>

/** The page from which the feedback is sent says a lot about what it means. */
type Feedback = FeedbackValues & { route: string }

async function sendFeedback({ attachment, ...feedback }: Feedback): Promise<void> {
  const form = new FormData()
  const fields = { ...feedback, app_version: APP_VERSION, platform: PLATFORM ?? 'web' }
  for (const [name, value] of Object.entries(fields)) form.set(name, value)
  if (attachment) form.set('attachment', attachment)
  await apiClient.post('feedback', form)
}

export const useSendFeedback = (extras?: MutationExtras<void, Feedback>) =>
  useDomainMutation(
    sendFeedback,
    {
      hasOwnLimit: true,
      onSuccess: (_, { category, attachment }) =>
        track(ANALYTICS_EVENT.FEEDBACK_SUBMITTED, { category, has_attachment: attachment !== null }),
    },
    extras,
  )
