import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { useWhatsNew } from '@/services/announcements'
import { isDesktopMac } from '@/utils/client-environment'
import { WhatsNewUnseenDot } from './whats-new-unseen-dot'

/** The way to the change log, in the strip above the page that stands for the window's title bar. */
export const WhatsNewChip = () => (isDesktopMac ? <Chip /> : null)

function Chip() {
  const { url, hasUnseen, open } = useWhatsNew()
  return (
    <div className="fixed top-0 right-3 z-50 flex h-11 items-center">
      <Button variant="chip" size="xs" PrefixIcon={<Icons.Newspaper />} asChild className="h-7">
        <a
          href={url}
          target="_blank"
          rel="noreferrer"
          onClick={open}
          className="[-webkit-app-region:no-drag]"
        >
          {t('whatsNew.label')}
          {hasUnseen && <WhatsNewUnseenDot />}
        </a>
      </Button>
    </div>
  )
}
