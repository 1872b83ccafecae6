import { Button } from '@/components/kit/actions/button'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { t } from '@/i18n'
import { DESKTOP_HANDOFF_STATUS, type DesktopHandoffStatus } from '../-sign-in/use-desktop-redirect'
import { AnimatedCheckIcon } from './animated-check-icon'
import { PreparingWorkspaceView } from './preparing-workspace-view'

type DesktopHandoffStatusViewProps = { status: DesktopHandoffStatus; onReopen: () => void }

export const DesktopHandoffStatusView = ({ status, onReopen }: DesktopHandoffStatusViewProps) => (
  <PublicPageFrame>
    {status === DESKTOP_HANDOFF_STATUS.completed ? (
      <SignedInCard onReopen={onReopen} />
    ) : (
      <PreparingWorkspaceView />
    )}
  </PublicPageFrame>
)

const SignedInCard = ({ onReopen }: { onReopen: () => void }) => (
  <div className="flex animate-rise-in flex-col items-center text-center">
    <AnimatedCheckIcon />
    <h1 className="mt-6 text-2xl font-semibold">{t('login.loggedInTitle')}</h1>
    <p className="mt-2 text-base-foreground-muted">{t('login.loggedInSubtitle')}</p>
    <Button size="lg" className="mt-8" onClick={onReopen}>
      {t('login.openApp')}
    </Button>
  </div>
)
