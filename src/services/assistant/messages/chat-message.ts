import { z } from 'zod'
import { fileNameSchema, fittingItems } from '@/config/backend/answers'
import { fittingOrNull } from './lenient'
import { planSchema } from './plan'
import { runStepsSchema } from './run-steps'
import { messageSourcesSchema } from './sources'
import { suggestedActionSchema } from './suggested-action'
import { uiBlockEntrySchema } from './ui-block'

/** A message holds at most so many code points. */
export const MESSAGE_MAX_LENGTH = 60_000
/** From here on the composer counts. */
export const MESSAGE_COUNTER_FROM = 54_000
export const FEEDBACK_COMMENT_MAX_LENGTH = 1_000

export const FEEDBACK_RATING = { up: 'up', down: 'down' } as const

/** In the order in which they are offered. */
export const FEEDBACK_REASON = {
  notAccurate: 'not_accurate',
  missedChartInfo: 'missed_chart_info',
  notWhatAsked: 'not_what_asked',
  tooLong: 'too_long',
  other: 'other',
} as const

/** How a run that did not fail has ended. */
export const FINISH_REASON = { bounded: 'bounded', complete: 'complete' } as const

/** A file that the assistant wrote. */
export const chatFileSchema = z.object({
  id: z.string().min(1),
  name: fileNameSchema,
  mimeType: z.string(),
  size: z.int().nonnegative(),
})
export type ChatFile = z.infer<typeof chatFileSchema>

const messageFeedbackSchema = z.object({
  rating: z.enum(FEEDBACK_RATING),
  reason: fittingOrNull(z.enum(FEEDBACK_REASON)),
})
export type MessageFeedback = z.infer<typeof messageFeedbackSchema>

/** Leads from the message of a practice chat to the chat of the patient whom it names. */
const messageHandoffSchema = z.object({
  chatId: z.number().nullable(),
  patientId: z.number(),
  patientName: z.string(),
})

const messageAttachmentSchema = z.object({ name: fileNameSchema, patientFileId: z.string().nullish() })
export type MessageAttachment = z.infer<typeof messageAttachmentSchema>

export const chatMessageSchema = z.object({
  id: z.number(),
  role: z.enum(['assistant', 'user']),
  content: z.string(),
  finishReason: fittingOrNull(z.enum(['bounded', 'complete', 'error', 'interrupted', 'stopped'])),
  errorCode: fittingOrNull(z.string()),
  llmProvider: fittingOrNull(z.string()),
  llmModel: fittingOrNull(z.string()),
  sources: fittingOrNull(messageSourcesSchema),
  ui: z.array(uiBlockEntrySchema).catch([]),
  suggestedActions: fittingItems(suggestedActionSchema).catch([]),
  files: z.array(chatFileSchema).catch([]),
  attachments: z.array(messageAttachmentSchema).catch([]),
  plan: fittingOrNull(planSchema),
  steps: fittingOrNull(runStepsSchema),
  feedback: messageFeedbackSchema.nullish().catch(null),
  handoff: messageHandoffSchema.nullish().catch(null),
  createdAt: z.string(),
})
export type ChatMessage = z.infer<typeof chatMessageSchema>

/** Such a message is neither shown nor sent again. */
export const isEmptyUserMessage = ({ attachments, content }: Pick<ChatMessage, 'attachments' | 'content'>) =>
  !content.trim() && attachments.length === 0
