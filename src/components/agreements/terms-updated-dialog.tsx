/*
 * Asks the user to accept changed terms in a dialog that offers only two ways on: accept or sign
 * out. The state of the mutation also steers the dialog: a failure closes it, while a success
 * shows a toast and leaves it to whoever renders this component to take it away.
 */
import { toast } from 'sonner'
import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'
import { SignOutButton } from '@/components/sign-out/sign-out-button'
import { RichText, t } from '@/i18n'
import { useRecordTermsAcceptance } from '@/services/agreements'
import { PrivacyPolicyLink, TermsOfServiceLink } from './legal-links'

/** Asks for newer terms. When they can't be recorded it lets people work, and asks on another occasion. */
export function TermsUpdatedDialog() {
  // isError stays true after a failure, so the dialog remains closed until this component is
  // mounted anew.
  const {
    mutate: accept,
    isPending,
    isError,
  } = useRecordTermsAcceptance({
    onSuccess: () => toast.success(t('legal.termsUpdated.success')),
    onError: () => toast.error(t('legal.termsUpdated.error')),
  })
  return (
    <Dialog.Root open={!isError}>
      <Dialog.Content isDismissible={false} initialFocus="content">
        <Dialog.Header>
          <Dialog.Title>{t('legal.termsUpdated.title')}</Dialog.Title>
          <Dialog.Description>
            <RichText
              textKey="legal.termsUpdated.body"
              tags={{
                // run is the translated text between the tags. Passed as children, it replaces the
                // link's usual label and so fits the sentence.
                terms: (run) => <TermsOfServiceLink>{run}</TermsOfServiceLink>,
                privacy: (run) => <PrivacyPolicyLink>{run}</PrivacyPolicyLink>,
              }}
            />
          </Dialog.Description>
        </Dialog.Header>
        <Dialog.Footer>
          <SignOutButton>{t('logout.logOut')}</SignOutButton>
          <Button isLoading={isPending} onClick={() => accept()}>
            {t('legal.termsUpdated.continue')}
          </Button>
        </Dialog.Footer>
      </Dialog.Content>
    </Dialog.Root>
  )
}
