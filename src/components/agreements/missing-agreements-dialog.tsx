/*
 * Shows a dialog that stays open for as long as it is rendered and collects the agreements that
 * the user still lacks. The user's two flags decide the wording, the starting values of the form
 * and the checkboxes that get a name. On submit the BAA is recorded first if it is missing, then
 * the terms if they are missing. A refreshed user flows back in through the same flags.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useForm, useWatch } from 'react-hook-form'
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { Dialog } from '@/components/kit/overlays/dialog'
import { SignOutButton } from '@/components/sign-out/sign-out-button'
import { TeamInvitationBannerSlot } from '@/components/teams/team-invitation-banner'
import { t } from '@/i18n'
import { AGREEMENT_SURFACE, useRecordBaaAcceptance, useRecordTermsAcceptance } from '@/services/agreements'
import { consentFormSchema, type CurrentUser } from '@/services/users'
import { AgreementCheckboxes } from './agreement-checkboxes'

type MissingAgreementsDialogProps = { user: Pick<CurrentUser, 'acceptedCurrentTerms' | 'baaCovered'> }

/**
 * Asks somebody new for what they haven't agreed to yet. The refreshed user ends it. Who joins a clinic is covered by its
 * agreement, so an invitation comes first.
 */
export function MissingAgreementsDialog({ user }: MissingAgreementsDialogProps) {
  const { acceptedCurrentTerms, baaCovered } = user
  // Picks singular or plural in the texts. With the terms accepted and the BAA not, it is 0 + 1 =
  // 1; with both missing it is 2.
  const count = Number(!acceptedCurrentTerms) + Number(!baaCovered)
  // What is accepted already starts as true, so the button never waits for a box that has no name
  // here. When the user is refreshed, keepDirtyValues keeps the ticks that somebody has set but
  // not sent.
  const { control, trigger, handleSubmit } = useForm({
    resolver: zodResolver(consentFormSchema()),
    mode: 'onBlur',
    // One of the agreements may be accepted meanwhile, here or in another tab.
    values: { termsAccepted: acceptedCurrentTerms, baaAccepted: baaCovered },
    resetOptions: { keepDirtyValues: true },
  })
  // Watched so that a tick renders the dialog again and can enable the button.
  const { termsAccepted, baaAccepted } = useWatch({ control })

  const terms = useRecordTermsAcceptance({ onError: () => toast.error(t('legal.termsUpdated.error')) })
  const baa = useRecordBaaAcceptance({ onError: () => toast.error(t('baa.acceptError')) })
  // Sends nothing when the terms are accepted already, since it also runs after a BAA that was the
  // only thing missing.
  const acceptTerms = () => {
    if (!acceptedCurrentTerms) terms.mutate({ surface: AGREEMENT_SURFACE.ONBOARDING })
  }
  // One after the other: if the BAA fails, the terms are not sent and only one error appears.
  const accept = () => {
    if (baaCovered) acceptTerms()
    else baa.mutate({ companyName: null }, { onSuccess: acceptTerms })
  }

  return (
    <Dialog.Root open>
      <Dialog.Content isDismissible={false} initialFocus="content">
        <TeamInvitationBannerSlot placement="stacked" />
        <Dialog.Header>
          <Dialog.Title>{t('legal.missingAgreements.title', { count })}</Dialog.Title>
          <Dialog.Description>{t('legal.missingAgreements.description', { count })}</Dialog.Description>
        </Dialog.Header>
        <FormFrame
          className="contents"
          isSending={terms.isPending || baa.isPending}
          onSubmit={handleSubmit(accept)}
          footer={
            <Dialog.Footer>
              <SignOutButton>{t('logout.logOut')}</SignOutButton>
              <Button
                type="submit"
                disabled={!termsAccepted || !baaAccepted}
                isLoading={terms.isPending || baa.isPending}
              >
                {t('legal.missingAgreements.accept')}
              </Button>
            </Dialog.Footer>
          }
        >
          <AgreementCheckboxes
            control={control}
            trigger={trigger}
            isFocusTarget={false}
            names={{
              termsAccepted: acceptedCurrentTerms ? undefined : 'termsAccepted',
              baaAccepted: baaCovered ? undefined : 'baaAccepted',
            }}
          />
        </FormFrame>
      </Dialog.Content>
    </Dialog.Root>
  )
}
