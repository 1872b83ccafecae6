/*
 * Greets the user after the installation and follows whether the extension's icon gets pinned. The
 * service holds the open state, and `PinStep` polls for `pinned`, which decides both about the
 * card and about the wording of the closing button. The value may be true, false or null, and null
 * is not treated as false.
 */
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { Badge } from '@/components/kit/status/badge'
import { t } from '@/i18n'
import {
  closeExtensionWelcome,
  EXTENSION_POLL_MS,
  useBrowserExtensionStatus,
  useExtensionWelcomeOpen,
} from '@/services/browser-extension'
import { ExtensionToolbarIllustration } from './extension-toolbar-illustration'
import { StepBadge } from './step-badge'

/** What the new extension does, and how to keep its icon in sight. */
export const ExtensionWelcomeDialog = () => (
  <Dialog.Root open={useExtensionWelcomeOpen()} onOpenChange={(open) => !open && closeExtensionWelcome()}>
    <Dialog.Content initialFocus="content">
      <Dialog.Header>
        <Dialog.Title>{t('browserExtension.welcome.title')}</Dialog.Title>
        <Dialog.Description>{t('browserExtension.welcome.description')}</Dialog.Description>
      </Dialog.Header>
      <PinStep />
    </Dialog.Content>
  </Dialog.Root>
)

function PinStep() {
  // No `pollWhile` is given, so this call sets no condition that ends the polling once the icon is
  // pinned.
  const { pinned } = useBrowserExtensionStatus({ pollEveryMs: EXTENSION_POLL_MS })
  // With null there is no card, and the button says "done", because only an exact false makes it
  // "skip". Either button just closes the dialog.
  return (
    <>
      {pinned !== null && <PinCard isPinned={pinned} />}
      <Dialog.Footer>
        <Dialog.Close asChild>
          {pinned === false ? (
            <Button variant="secondary">{t('browserExtension.welcome.skip')}</Button>
          ) : (
            <Button>{t('browserExtension.welcome.done')}</Button>
          )}
        </Dialog.Close>
      </Dialog.Footer>
    </>
  )
}

/**
 * The `role="status"` element is there even while it is empty, since a live region should exist
 * before its text arrives to be announced reliably.
 */
const PinCard = ({ isPinned }: { isPinned: boolean }) => (
  <section className="grid gap-3 rounded-xl border border-base-border p-4">
    <div className="flex items-center gap-2">
      <StepBadge number={1} status={isPinned ? 'done' : 'current'} />
      <h3 className="flex-1 font-semibold">{t('browserExtension.welcome.pin.title')}</h3>
      <span role="status">
        {isPinned && (
          <Badge color="success" size="sm" icon={<Icons.Check />} fitIcon>
            {t('browserExtension.welcome.pin.done')}
          </Badge>
        )}
      </span>
    </div>
    <p className="text-sm text-base-foreground-muted">{t('browserExtension.welcome.pin.description')}</p>
    {!isPinned && <ExtensionToolbarIllustration />}
  </section>
)
