import { z } from 'zod'
import { t } from '@/i18n'
import { emailAddressSchema } from '@/utils/email-address'

export const referralInviteFormSchema = z.object({
  email: emailAddressSchema(t('form.errors.invalidField', { field: t('form.email') })),
})
