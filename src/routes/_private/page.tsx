import { TeamBaaBanner } from '@/components/agreements/team-baa-banner'
import { StartNewSessionMenu } from '@/components/start-session/start-new-session-menu'
import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const HomePage = () => (
  <>
    <div className="mx-auto w-full max-w-5xl px-4 pt-4 empty:hidden sm:px-8">
      <TeamBaaBanner />
    </div>
    <PagePlaceholder title={t('sidebar.home')} action={<StartNewSessionMenu />} />
  </>
)
