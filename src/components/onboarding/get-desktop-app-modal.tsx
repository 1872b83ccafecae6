import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'
import { Icons } from '@/components/kit/foundations/icons'
import { DESKTOP_DOWNLOAD_SOURCE } from '@/config/analytics/values'
import { t } from '@/i18n'
import { startDesktopDownload } from '@/services/desktop-app'
import { DESKTOP_OS, type DesktopOs } from '@/utils/client-environment'
import { DesktopDownloadMockup } from './desktop-download-mockup'

const BENEFITS = [
  { key: 'notifications', icon: Icons.Bell },
  { key: 'transcripts', icon: Icons.FileText },
  { key: 'focus', icon: Icons.User },
] as const

type GetDesktopAppModalProps = { open: boolean; onClose: () => void }

/** Says what the desktop application adds, and how to get it. */
export function GetDesktopAppModal({ open, onClose }: GetDesktopAppModalProps) {
  const download = (os: DesktopOs) => {
    startDesktopDownload(DESKTOP_DOWNLOAD_SOURCE.SIDEBAR, os)
    onClose()
  }
  return (
    <Dialog.Root open={open} onOpenChange={onClose}>
      <Dialog.Content
        size="xWide"
        initialFocus="content"
        className="grid gap-0 p-0 md:grid-cols-2 md:overflow-hidden"
        closeClassName="max-md:text-brand-foreground max-md:hover:text-base-foreground"
      >
        <div className="flex flex-col gap-6 bg-brand-background p-6 text-brand-foreground sm:p-8">
          <img src={`${import.meta.env.BASE_URL}logo-white.svg`} alt="Halvend" className="h-7 self-start" />
          <div className="grid gap-2">
            <Dialog.Title className="border-none pb-0 text-2xl">
              {t('newVisit.telehealthModal.title')}
            </Dialog.Title>
            <Dialog.Description className="text-base text-brand-foreground">
              {t('newVisit.telehealthModal.description')}
            </Dialog.Description>
          </div>
          <ul className="grid gap-3 text-sm">
            {BENEFITS.map(({ key, icon: BenefitIcon }) => (
              <li key={key} className="flex gap-3">
                <BenefitIcon aria-hidden className="mt-0.5 shrink-0" />
                <span>
                  <strong>{t(`newVisit.telehealthModal.benefits.${key}.title`)}</strong> –{' '}
                  {t(`newVisit.telehealthModal.benefits.${key}.description`)}
                </span>
              </li>
            ))}
          </ul>
          <div className="mt-auto grid gap-2 sm:grid-cols-2">
            <DownloadButton onClick={() => download(DESKTOP_OS.MAC)}>
              {t('newVisit.telehealthModal.downloadMac')}
            </DownloadButton>
            <DownloadButton onClick={() => download(DESKTOP_OS.WINDOWS)}>
              {t('newVisit.telehealthModal.downloadWindows')}
            </DownloadButton>
            <Dialog.Close asChild>
              <Button
                variant="secondary"
                size="lg"
                className="border-brand-border bg-transparent text-brand-foreground hover:bg-brand-background-hover focus-visible:bg-brand-background-hover sm:col-span-2"
              >
                {t('newVisit.telehealthModal.close')}
              </Button>
            </Dialog.Close>
          </div>
        </div>
        <div className="grid items-center bg-base-background-muted p-6 sm:p-8">
          <DesktopDownloadMockup />
        </div>
      </Dialog.Content>
    </Dialog.Root>
  )
}

const DownloadButton = ({ onClick, children }: { onClick: () => void; children: string }) => (
  <Button
    variant="secondary"
    size="lg"
    PrefixIcon={<Icons.Download />}
    className="border-none bg-white-100 px-3 leading-tight whitespace-normal text-brand-background hover:bg-white-100/90 focus-visible:bg-white-100/90"
    onClick={onClick}
  >
    {children}
  </Button>
)
