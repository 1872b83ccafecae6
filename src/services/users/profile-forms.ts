import { z } from 'zod'
import { isApiFailure } from '@/config/backend/api-error-code'
import { t } from '@/i18n'
import { normalizeEmail } from '@/utils/texts/email-address'
import { personNameSchema } from './account-forms'
import { DELETE_ACCOUNT_REASON } from './records'

export const profileFormSchema = () => z.object({ name: personNameSchema() })

export const deleteAccountFormSchema = z
  .object({ reason: z.enum(DELETE_ACCOUNT_REASON), additionalFeedback: z.string().optional() })
  .refine((form) => form.reason !== DELETE_ACCOUNT_REASON.other || form.additionalFeedback?.trim(), {
    path: ['additionalFeedback'],
    error: () => t('settings.deleteAccount.feedbackRequired'),
  })

/** The last step of a deletion: the account's own address, typed again. */
export const deleteAccountConfirmSchema = (accountEmail: string) =>
  z.object({
    emailAddress: z.string().refine((typed) => normalizeEmail(typed) === normalizeEmail(accountEmail), {
      error: () => t('settings.deleteAccount.emailMismatch'),
    }),
  })

const DELETE_ACCOUNT_REFUSAL_CODES = ['account_in_clinic_team', 'last_team_owner']

/** A clinic still needs the account. */
export const isDeleteAccountRefusedError = (error: unknown) =>
  DELETE_ACCOUNT_REFUSAL_CODES.some((code) => isApiFailure(error, 409, code))
