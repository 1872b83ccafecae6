import { Button } from '@/components/kit/actions/button'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { t } from '@/i18n'
import type { CurrentUser } from '@/services/users'
import type { Succession } from '../-sign-in/use-handoff-entry'

/** Anybody may give their account the same name. */
const nameBeside = (user: CurrentUser, other: CurrentUser | undefined) =>
  user.name === other?.name ? user.emailAddress : user.name

export const SuccessionCard = ({ arrived, previous, goOn, signOut }: Succession) => (
  <PublicPageFrame>
    <div className="flex max-w-md animate-rise-in flex-col items-center text-center wrap-anywhere">
      <h1 className="text-2xl font-semibold">
        {previous
          ? t('login.succession.title', {
              name: nameBeside(arrived, previous),
              previous: nameBeside(previous, arrived),
            })
          : t('login.succession.titleAlone', { name: arrived.name })}
      </h1>
      <p className="mt-2">{arrived.emailAddress}</p>
      <p className="mt-2 text-base-foreground-muted">{t('login.succession.description')}</p>
      <div className="mt-8 flex flex-wrap justify-center gap-3">
        <Button size="lg" variant="secondary" onClick={signOut}>
          {t('login.succession.signOut')}
        </Button>
        <Button size="lg" onClick={goOn}>
          {t('login.succession.goOn', { name: nameBeside(arrived, previous) })}
        </Button>
      </div>
    </div>
  </PublicPageFrame>
)
