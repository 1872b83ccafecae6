import { z } from 'zod'
import { t } from '@/i18n'
import { newEmailAddressSchema } from '@/utils/texts/email-address'

export const referralInviteFormSchema = z.object({
  email: newEmailAddressSchema(t('form.errors.invalidField', { field: t('form.email') })),
})
