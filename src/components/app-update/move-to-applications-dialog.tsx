/*
 * Opens a dialog of its own for the offer to move the application, unless the update is required.
 */
import { Dialog } from '@/components/kit/overlays/dialog'
import { useLastPresent } from '@/hooks/use-last-present'
import { UPDATE_LEVEL, useDesktopAppUpdate } from '@/services/app-update'
import { MoveToApplicationsOffer } from './move-to-applications-offer'

/** When the update is required, the offer stands in the dialog that says so. */
export function MoveToApplicationsDialog() {
  const { level, moveToApplications: offer, actions } = useDesktopAppUpdate()
  // open follows the offer itself, but the content takes this value, so the dialog needn't go
  // blank while it closes after the offer has turned null.
  const shownOffer = useLastPresent(offer)
  return (
    <Dialog.Root
      open={offer !== null && level !== UPDATE_LEVEL.REQUIRED}
      onOpenChange={actions.onDismissMoveToApplications}
    >
      <Dialog.Content initialFocus="content">
        {shownOffer && <MoveToApplicationsOffer offer={shownOffer} isDismissible />}
      </Dialog.Content>
    </Dialog.Root>
  )
}
