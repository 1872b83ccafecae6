/*
 * Guides through installing the extension and changes its content once the extension is found.
 * Whether the dialog is open is not kept here: it follows from the service's entry point, and
 * closing goes back to the service. Inside, `InstallProgress` polls for the extension and chooses
 * between the instructions and the success message, whose button leads on to the welcome.
 */
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { Banner } from '@/components/kit/status/banner'
import { Spinner } from '@/components/kit/status/spinner'
import { t } from '@/i18n'
import {
  closeExtensionInstall,
  EXTENSION_POLL_MS,
  openExtensionStorePage,
  openExtensionWelcome,
  useBrowserExtensionStatus,
  useExtensionInstallEntryPoint,
} from '@/services/browser-extension'
import { InstallSteps } from './install-steps'

/** Stands beside the store's page, which opened in a new tab, and sees the extension arrive. */
export function ExtensionInstallDialog() {
  const isOpen = useExtensionInstallEntryPoint() !== null
  return (
    <Dialog.Root open={isOpen} onOpenChange={(open) => !open && closeExtensionInstall()}>
      <Dialog.Content size="xl" initialFocus="content">
        <InstallProgress />
      </Dialog.Content>
    </Dialog.Root>
  )
}

/**
 * Kept apart from the dialog so that the polling belongs to the content and lasts only as long as
 * that is mounted.
 */
function InstallProgress() {
  const { isInstalled } = useBrowserExtensionStatus({
    pollEveryMs: EXTENSION_POLL_MS,
    // Before the first result `probe` is undefined, which counts as not installed, so polling goes
    // on. It ends with the first probe whose `installed` is true.
    pollWhile: (probe) => !probe?.installed,
  })
  return isInstalled ? <Installed /> : <Installing />
}

const Installing = () => (
  <>
    <Dialog.Header>
      <Dialog.Title>{t('browserExtension.install.title')}</Dialog.Title>
      <Dialog.Description>{t('browserExtension.install.description')}</Dialog.Description>
    </Dialog.Header>
    <InstallSteps />
    <p className="text-sm text-base-foreground-muted">{t('browserExtension.install.permissions')}</p>
    <p role="status" className="flex items-center gap-2 text-sm font-medium">
      <Spinner />
      {t('browserExtension.install.waiting')}
    </p>
    <div className="text-sm text-base-foreground-muted">
      <p>
        {t('browserExtension.install.notSeeingIt')}{' '}
        <Button variant="tertiary" size="inline" onClick={openExtensionStorePage}>
          {t('browserExtension.install.openStoreAgain')}
        </Button>
      </p>
      <p>{t('browserExtension.install.browsers')}</p>
    </div>
  </>
)

/**
 * The change comes from polling and not from a click, so `role="status"` is what lets a screen
 * reader announce it.
 */
const Installed = () => (
  <>
    <Dialog.Header>
      <Dialog.Title>{t('browserExtension.install.successTitle')}</Dialog.Title>
      <Dialog.Description>{t('browserExtension.install.successDescription')}</Dialog.Description>
    </Dialog.Header>
    <div role="status">
      <Banner
        variant="success"
        placement="inline"
        icon={Icons.Check}
        title={t('browserExtension.install.detected')}
      />
    </div>
    <Dialog.Footer>
      <Button onClick={openExtensionWelcome}>{t('browserExtension.install.continue')}</Button>
    </Dialog.Footer>
  </>
)
