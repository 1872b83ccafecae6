import { toast } from 'sonner'
import { TeamBaaForm } from '@/components/agreements/team-baa-form'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { readNow } from '@/config/queries/read-now'
import { t } from '@/i18n'
import { getBaaCoverage, isBaaBlocking } from '@/services/agreements'
import { useMe, userQueries } from '@/services/users'
import { AccessRestrictedFrame } from './access-restricted-frame'

type BaaOverduePageProps = { teamName: string }

/** The owner signs here, and everybody of the clinic is let in again. */
export const BaaOverdueOwnerPage = ({ teamName: team }: BaaOverduePageProps) => (
  <AccessRestrictedFrame
    badge={t('access.baaOverdue.owner.badge')}
    title={t('access.baaOverdue.owner.title', { team })}
    description={
      <>
        <p>{t('access.baaOverdue.owner.locked', { team })}</p>
        <p>{t('access.baaOverdue.owner.kept')}</p>
      </>
    }
    options={<TeamBaaForm teamName={team} />}
  />
)

export const BaaOverdueMemberPage = ({ teamName: team }: BaaOverduePageProps) => (
  <AccessRestrictedFrame
    badge={t('access.baaOverdue.member.badge')}
    title={t('access.baaOverdue.member.title', { team })}
    description={
      <>
        <p>{t('access.baaOverdue.member.locked', { team })}</p>
        <p>{t('access.baaOverdue.member.wait', { team })}</p>
      </>
    }
    actions={<CheckAgainButton />}
  />
)

/** Once an owner has signed, the refreshed user leads away from this page by itself. */
function CheckAgainButton() {
  const { isFetching } = useMe()
  const checkAgain = async () => {
    try {
      const user = await readNow(userQueries.me)
      if (isBaaBlocking(getBaaCoverage(user))) toast.info(t('access.baaOverdue.member.stillWaiting'))
    } catch {
      toast.error(t('common.requestError'))
    }
  }
  return (
    <Button PrefixIcon={<Icons.RefreshCw />} isLoading={isFetching} onClick={checkAgain}>
      {t('access.baaOverdue.member.checkAgain')}
    </Button>
  )
}
