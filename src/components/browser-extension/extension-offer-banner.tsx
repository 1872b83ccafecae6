/*
 * Offers the extension in a banner that can be accepted or turned down. The service remembers a
 * refusal by entry point, and local state mirrors it so that the banner goes at once. `Offer` is a
 * component of its own so that showing it is tracked only when it is really drawn.
 */
import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import type { ExtensionOfferEntryPoint } from '@/config/analytics/values'
import { useRunOnce } from '@/hooks/use-run-once'
import { t } from '@/i18n'
import {
  dismissExtensionOffer,
  EXTENSION_STATUS,
  isExtensionOfferDismissed,
  startExtensionInstall,
  useBrowserExtensionStatus,
} from '@/services/browser-extension'

interface ExtensionOfferBannerProps {
  title: string
  description: string
  entryPoint: ExtensionOfferEntryPoint
  /** An offer that was turned down there is not made here either. */
  dismissalEntryPoint?: ExtensionOfferEntryPoint
}

/** For somebody whom the extension would help right here. Draws nothing where it is installed or was turned down. */
export function ExtensionOfferBanner({
  entryPoint,
  dismissalEntryPoint = entryPoint,
  ...texts
}: ExtensionOfferBannerProps) {
  const { state } = useBrowserExtensionStatus()
  // Read once, on mount. A refusal recorded elsewhere while this banner is mounted does not reach
  // this state.
  const [isDismissed, setDismissed] = useState(() => isExtensionOfferDismissed(dismissalEntryPoint))
  // Only the exact `NOT_INSTALLED` passes, so every other state hides the offer, not just an
  // installed extension.
  if (state !== EXTENSION_STATUS.NOT_INSTALLED || isDismissed) return null

  function dismiss() {
    // The service's record counts for later mounts, while the state set next hides this banner
    // now.
    dismissExtensionOffer(dismissalEntryPoint)
    setDismissed(true)
  }
  return <Offer {...texts} entryPoint={entryPoint} onDismiss={dismiss} />
}

type OfferProps = Pick<ExtensionOfferBannerProps, 'title' | 'description' | 'entryPoint'> & {
  onDismiss: () => void
}

function Offer({ title, description, entryPoint, onDismiss }: OfferProps) {
  // In the parent this hook would have to stand before the early return, and would then count
  // offers that were never drawn.
  useRunOnce(() => track(ANALYTICS_EVENT.EXTENSION_OFFER_SHOWN, { entry_point: entryPoint }))
  return (
    <Banner
      variant="neutral"
      icon={Icons.ChromeLogoIcon}
      title={title}
      description={description}
      actions={
        <>
          <Button size="sm" variant="tertiary" onClick={onDismiss}>
            {t('browserExtension.offer.dismiss')}
          </Button>
          <Button size="sm" variant="secondary" onClick={() => startExtensionInstall(entryPoint)}>
            {t('browserExtension.offer.addToChrome')}
          </Button>
        </>
      }
    />
  )
}
