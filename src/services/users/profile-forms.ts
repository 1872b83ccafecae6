import { z } from 'zod'
import { NAME_MAX_LENGTH } from '@/config/forms/form-fields'
import { t } from '@/i18n'
import { DELETE_ACCOUNT_REASON } from './records'

export const profileFormSchema = z.object({ name: z.string().min(1).max(NAME_MAX_LENGTH) })

export const deleteAccountFormSchema = z
  .object({ reason: z.enum(DELETE_ACCOUNT_REASON), additionalFeedback: z.string().optional() })
  .refine((form) => form.reason !== DELETE_ACCOUNT_REASON.other || form.additionalFeedback?.trim(), {
    path: ['additionalFeedback'],
    error: () => t('settings.deleteAccount.feedbackRequired'),
  })

/** The last step of a deletion: the account's own address, typed again. */
export const deleteAccountConfirmSchema = (accountEmail: string) =>
  z.object({
    emailAddress: z.string().refine((typed) => normalizeEmail(typed) === accountEmail.toLowerCase(), {
      error: () => t('settings.deleteAccount.emailMismatch'),
    }),
  })

export const normalizeEmail = (email: string) => email.trim().toLowerCase()
