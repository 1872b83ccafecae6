import { Link } from '@tanstack/react-router'
import { useFormState, type UseFormReturn } from 'react-hook-form'
import { AgreementCheckboxes } from '@/components/agreements/agreement-checkboxes'
import { Button } from '@/components/kit/actions/button'
import { FormError } from '@/components/kit/forms/form-error'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { t } from '@/i18n'
import { SecurityCheckStatus } from '../-security-check/security-check-status'
import type { useCheckedSubmit } from '../-security-check/use-checked-submit'
import type { RegisterValues } from '../register-values'
import { AccountFields } from './account-fields'

type AccountFormProps = {
  form: UseFormReturn<RegisterValues>
  submission: ReturnType<typeof useCheckedSubmit>
  isRegistering: boolean
  isInvitedToTeam: boolean
  lockedEmail?: string
  redirect?: string
}

export function AccountForm({
  form,
  submission,
  isRegistering,
  isInvitedToTeam,
  lockedEmail,
  redirect,
}: AccountFormProps) {
  const { control, trigger } = form
  const { errors, isSubmitting } = useFormState({ control })
  const { securityCheck, isAwaitingCheck, isRejected, submit } = submission
  const isChecking = isAwaitingCheck && securityCheck.status === 'verifying'
  return (
    <FormFrame className="flex flex-col gap-4" isSending={isRegistering} onSubmit={submit}>
      <AccountFields form={form} lockedEmail={lockedEmail} />
      <AgreementCheckboxes
        control={control}
        trigger={trigger}
        names={{ termsAccepted: 'termsAccepted', baaAccepted: isInvitedToTeam ? undefined : 'baaAccepted' }}
      />
      {isInvitedToTeam && <p className="text-sm text-base-foreground-muted">{t('register.invitedHint')}</p>}
      {securityCheck.isEnabled && (
        <SecurityCheckStatus
          securityCheck={securityCheck}
          isRegistering={isRegistering}
          isRejected={isRejected}
          isSubmitAwaitingCheck={isAwaitingCheck}
        />
      )}
      <FormError role="alert" errorMessage={errors.root?.message} />
      <Button type="submit" size="lg" isLoading={isRegistering || isChecking || isSubmitting}>
        {t('register.register')}
      </Button>
      <p className="text-center text-sm text-base-foreground-muted">
        {t(lockedEmail ? 'register.alreadyHaveAccountWithEmail' : 'register.alreadyHaveAccount')}{' '}
        <Button variant="tertiary" size="inline" asChild>
          <Link to="/login" search={{ redirect: redirect || undefined }}>
            {t('register.signIn')}
          </Link>
        </Button>
      </p>
    </FormFrame>
  )
}
