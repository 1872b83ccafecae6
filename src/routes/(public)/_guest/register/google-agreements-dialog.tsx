import type { ReactNode } from 'react'
import type { UseFormReturn } from 'react-hook-form'
import { AgreementCheckboxes } from '@/components/agreements/agreement-checkboxes'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'
import type { RegisterValues } from './register-values'

type GoogleAgreementsDialogProps = {
  form: UseFormReturn<RegisterValues>
  isBaaRequired: boolean
  isOpen: boolean
  onOpenChange: (isOpen: boolean) => void
  /** Google's button, which makes the account at once. */
  children: ReactNode
}

/** Asks for the form's own agreements, because signing up with Google skips the form. */
export function GoogleAgreementsDialog({
  form,
  isBaaRequired,
  isOpen,
  onOpenChange,
  children,
}: GoogleAgreementsDialogProps) {
  const { control, trigger } = form
  return (
    <Dialog.Root open={isOpen} onOpenChange={onOpenChange}>
      <Dialog.Content initialFocus="content">
        <Dialog.Header>
          <Dialog.Title>
            {t(isBaaRequired ? 'register.googleAgreements.title' : 'register.googleAgreements.titleInvited')}
          </Dialog.Title>
          <Dialog.Description>
            {t(
              isBaaRequired
                ? 'register.googleAgreements.description'
                : 'register.googleAgreements.descriptionInvited',
            )}
          </Dialog.Description>
        </Dialog.Header>
        <AgreementCheckboxes
          control={control}
          trigger={trigger}
          names={{ termsAccepted: 'termsAccepted', baaAccepted: isBaaRequired ? 'baaAccepted' : undefined }}
          isFocusTarget={false}
        />
        {!isBaaRequired && <p className="text-sm text-base-foreground-muted">{t('register.invitedHint')}</p>}
        {children}
      </Dialog.Content>
    </Dialog.Root>
  )
}
