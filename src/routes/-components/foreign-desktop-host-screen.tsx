/*
 * Offers the ways out of a window in which the product does not run: back, if there is somewhere
 * to go, and a link that opens the current address outside this window.
 */
import { Button } from '@/components/kit/actions/button'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { t } from '@/i18n'

/** Another desktop application has opened the product in a window of its own, where it cannot work. */
export function ForeignDesktopHostScreen() {
  // A history of length 1 holds only this page, so the back button is left out. The link takes the
  // full address, query included, as it is when this draws.
  return (
    <PublicPageFrame className="text-center text-brand-foreground-subtle">
      <h1 className="text-2xl font-semibold text-balance">{t('foreignDesktopHost.title')}</h1>
      <p className="mt-2 max-w-md text-balance">{t('foreignDesktopHost.description')}</p>
      <div className="mt-8 flex flex-wrap justify-center gap-3">
        {window.history.length > 1 && (
          <Button size="lg" variant="secondary" onClick={() => window.history.back()}>
            {t('foreignDesktopHost.goBack')}
          </Button>
        )}
        <Button size="lg" asChild>
          <a href={window.location.href} target="_blank" rel="noreferrer">
            {t('foreignDesktopHost.openInBrowser')}
          </a>
        </Button>
      </div>
    </PublicPageFrame>
  )
}
