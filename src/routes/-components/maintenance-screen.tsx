import { Badge } from '@/components/kit/status/badge'
import { IconBadge } from '@/components/kit/status/icon-badge'
import { Icons } from '@/components/kit/foundations/icons'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { t } from '@/i18n'

export const MaintenanceScreen = ({ message }: { message: string | null }) => (
  <PublicPageFrame hasSmallLogo>
    <section className="flex w-full max-w-lg flex-col items-center gap-4 rounded-2xl border border-base-border bg-base-background p-8 text-center shadow-sm sm:p-12">
      <IconBadge icon={Icons.Wrench} size="lg" />
      <Badge appearance="outline" size="sm" icon={<Icons.Clock />}>
        {t('maintenance.badge')}
      </Badge>
      <h1 className="text-2xl font-semibold text-balance">{t('maintenance.title')}</h1>
      {message && <p className="text-balance text-base-foreground-muted">{message}</p>}
    </section>
  </PublicPageFrame>
)
