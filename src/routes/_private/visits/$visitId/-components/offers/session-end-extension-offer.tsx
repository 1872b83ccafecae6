/*
 * Decides whether the browser extension is worth offering after a call, and draws the banner for
 * it. Both halves are tied by TELEHEALTH: the hook looks for a dismissal under it, and the banner
 * gets the same value for its own dismissal, while SESSION_END is passed as the entry point.
 */
import { ExtensionOfferBanner } from '@/components/browser-extension/extension-offer-banner'
import { EXTENSION_OFFER_ENTRY_POINT } from '@/config/analytics/values'
import { t } from '@/i18n'
import {
  EXTENSION_STATUS,
  isExtensionOfferDismissed,
  useBrowserExtensionStatus,
} from '@/services/browser-extension'
import { wasSharedViaPicker } from '@/services/patient-audio'
import { isCallVisit, type VisitDetail } from '@/services/visits'

const { SESSION_END, TELEHEALTH } = EXTENSION_OFFER_ENTRY_POINT

/** For clinicians who have just picked a tab to share, which the extension makes needless. */
export function useSessionEndExtensionOffer({ id, visitType }: Pick<VisitDetail, 'id' | 'visitType'>) {
  // Read ahead of the conditions, since a hook must not sit behind an && that may skip it.
  const { state } = useBrowserExtensionStatus()
  return (
    isCallVisit({ visitType }) &&
    wasSharedViaPicker(id) &&
    state === EXTENSION_STATUS.NOT_INSTALLED &&
    !isExtensionOfferDismissed(TELEHEALTH)
  )
}

export const SessionEndExtensionOffer = () => (
  <ExtensionOfferBanner
    entryPoint={SESSION_END}
    dismissalEntryPoint={TELEHEALTH}
    title={t('browserExtension.offer.sessionEnd.title')}
    description={t('browserExtension.offer.sessionEnd.description')}
  />
)
