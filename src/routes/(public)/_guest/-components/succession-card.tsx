import { Button } from '@/components/kit/actions/button'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { t } from '@/i18n'
import type { Succession } from '../-sign-in/use-handoff-entry'

/** Accounts may have the same name, so the new one's address stands below. */
export const SuccessionCard = ({ arrived, previousName, goOn, signOut }: Succession) => (
  <PublicPageFrame>
    <div className="flex max-w-md animate-rise-in flex-col items-center text-center wrap-anywhere">
      <h1 className="text-2xl font-semibold">
        {previousName
          ? t('login.succession.title', { name: arrived.name, previous: previousName })
          : t('login.succession.titleAlone', { name: arrived.name })}
      </h1>
      <p className="mt-2">{arrived.emailAddress}</p>
      <p className="mt-2 text-base-foreground-muted">{t('login.succession.description')}</p>
      <div className="mt-8 flex flex-wrap justify-center gap-3">
        <Button size="lg" variant="secondary" onClick={signOut}>
          {t('login.succession.signOut')}
        </Button>
        <Button size="lg" onClick={goOn}>
          {t('login.succession.goOn', { name: arrived.name })}
        </Button>
      </div>
    </div>
  </PublicPageFrame>
)
