import { Button } from '@/components/kit/actions/button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { SettingsRow } from '@/components/settings/settings-row'
import { isRateLimited } from '@/config/backend/api'
import { failureText } from '@/config/queries/own-change'
import { t } from '@/i18n'
import { referralInviteFormSchema, useSendReferralInvitation } from '@/services/referrals'

export function InviteColleagueRow() {
  const { mutate: sendInvitation, isPending } = useSendReferralInvitation()
  const form = useSchemaForm({
    schema: referralInviteFormSchema,
    defaultValues: { email: '' },
    mode: 'onTouched',
  })

  const send = form.handleSubmit(({ email }) =>
    sendInvitation(email, {
      onSuccess: () => {
        notifyToast('success', t('referrals.invite.sent'))
        form.reset()
      },
      onError: (error) =>
        notifyToast(
          'error',
          isRateLimited(error)
            ? t('referrals.invite.limitReached')
            : failureText(error, t('referrals.invite.error')),
        ),
    }),
  )

  return (
    <SettingsRow
      title={t('referrals.invite.title')}
      description={t('referrals.invite.description')}
      footerContent={
        <FormFrame className="flex items-start gap-2 max-md:flex-col" isSending={isPending} onSubmit={send}>
          <FormField
            control={form.control}
            name="email"
            label={t('referrals.invite.title')}
            isLabelHidden
            className="w-full md:max-w-sm"
          >
            {(field) => (
              <Input {...field} type="email" size="xs" placeholder={t('referrals.invite.placeholder')} />
            )}
          </FormField>
          <Button type="submit" variant="secondary" size="sm" isLoading={isPending}>
            {t(isPending ? 'referrals.invite.sending' : 'referrals.invite.send')}
          </Button>
        </FormFrame>
      }
    />
  )
}
