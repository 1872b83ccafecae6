import type { ReactNode } from 'react'
import { Badge } from '@/components/kit/status/badge'
import { ChangeListItem } from '@/components/kit/status/change-list-item'
import { Icons } from '@/components/kit/foundations/icons'
import { ProductLogo } from '@/components/kit/foundations/product-logo'
import { SignOutButton } from '@/components/sign-out/sign-out-button'
import { t } from '@/i18n'
import { LastSessionButton } from './last-session-button'

const ACCESS_RESTRICTED_BENEFITS = [
  { key: 'note', icon: Icons.FileText },
  { key: 'templates', icon: Icons.LayoutTemplate },
  { key: 'records', icon: Icons.Sparkles },
  { key: 'hipaa', icon: Icons.Shield },
] as const

type AccessRestrictedFrameProps = {
  badge: string
  title: string
  description: ReactNode
  actions?: ReactNode
  /** Under the two columns, across the whole card. */
  options?: ReactNode
}

/** Says why the application is closed, and what waits behind it. */
export const AccessRestrictedFrame = ({
  badge,
  title,
  description,
  actions,
  options,
}: AccessRestrictedFrameProps) => (
  <div className="flex grow flex-col bg-base-background-muted p-4 sm:p-8">
    <header className="flex items-center justify-between">
      <ProductLogo height={28} />
      <SignOutButton size="sm" PrefixIcon={<Icons.LogOut />}>
        {t('access.blocked.signOut')}
      </SignOutButton>
    </header>
    <div className="m-auto w-full max-w-5xl py-8">
      <div className="overflow-hidden rounded-2xl border border-base-border bg-base-background shadow-md">
        <div className="grid md:grid-cols-2">
          <div className="flex flex-col items-start gap-4 p-6 sm:p-10">
            <Badge appearance="outline" color="warning">
              {badge}
            </Badge>
            <h1 className="text-2xl font-semibold text-balance">{title}</h1>
            <div className="grid gap-3 text-base-foreground-muted">{description}</div>
            <div className="mt-2 flex flex-wrap gap-2 empty:hidden">
              {actions}
              <LastSessionButton />
            </div>
          </div>
          <Benefits />
        </div>
        {options && <div className="border-t border-base-border p-6 sm:p-10">{options}</div>}
      </div>
    </div>
  </div>
)

const Benefits = () => (
  <section className="grid content-center gap-5 bg-brand-background-muted p-6 sm:p-10">
    <h2 className="text-lg font-semibold">{t('access.blocked.benefits.title')}</h2>
    <ul className="grid gap-4">
      {ACCESS_RESTRICTED_BENEFITS.map(({ key, icon }) => (
        <ChangeListItem key={key} icon={icon}>
          {t(`access.blocked.benefits.${key}`)}
        </ChangeListItem>
      ))}
    </ul>
  </section>
)
