import { useNavigate } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { FormError } from '@/components/kit/forms/form-error'
import { Card } from '@/components/kit/status/card'
import { Skeleton } from '@/components/kit/status/skeleton'
import { TeamSetupLayout } from '@/components/teams/team-setup-layout'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useRunOnce } from '@/hooks/use-run-once'
import { t } from '@/i18n'
import { EMPTY_TEAM_SETUP_FORM, getTeamSetupDraft, resetTeamSetup, setTeamSetupDraft } from '@/services/teams'
import { useMe } from '@/services/users'
import { TeamSetupForm } from './-components/team-setup-form'

export function NewTeamPage() {
  const navigate = useNavigate()
  const { data: user, isPending, isFetching, refetch } = useMe()
  useRunOnce(() => track(ANALYTICS_EVENT.TEAM_SETUP_STARTED))
  return (
    <TeamSetupLayout step="team" title={t('teams.setup.title')}>
      {user ? (
        <Card level="lowest" className="shadow-lg">
          <TeamSetupForm
            defaultValues={getTeamSetupDraft() ?? EMPTY_TEAM_SETUP_FORM}
            ownerEmail={user.emailAddress}
            onSubmit={(draft) => {
              setTeamSetupDraft(draft)
              void navigate({ to: '/team/confirm' })
            }}
          />
        </Card>
      ) : isPending ? (
        <Skeleton className="h-120 w-full" />
      ) : (
        <div className="grid justify-items-center gap-3 text-center">
          <FormError role="alert" errorMessage={t('common.requestError')} />
          <Button variant="secondary" size="sm" isLoading={isFetching} onClick={() => void refetch()}>
            {t('teams.retry')}
          </Button>
        </div>
      )}
      <section className="grid justify-items-start gap-2 rounded-2xl border border-brand-border bg-brand-background-subtle p-6">
        <h2 className="font-semibold">{t('teams.setup.alone.title')}</h2>
        <p className="text-sm text-base-foreground-muted">{t('teams.setup.alone.description')}</p>
        <Button
          variant="secondary"
          className="mt-2"
          onClick={() => {
            resetTeamSetup()
            void navigate({ to: '/' })
          }}
        >
          {t('teams.setup.alone.cta')}
        </Button>
      </section>
    </TeamSetupLayout>
  )
}
