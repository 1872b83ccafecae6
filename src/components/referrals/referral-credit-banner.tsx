import { useState } from 'react'
import { Banner } from '@/components/kit/status/banner'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import {
  formatUsdCents,
  hasCreditNews,
  markCreditSeen,
  useReferralSummary,
  type ReferralSummary,
} from '@/services/referrals'
import { canEarnReferralCredit, useClinicTeam, type ClinicTeam } from '@/services/teams'
import { useMe } from '@/services/users'

/** Tells who earns referral credit that there is some, until they close it; more credit brings it back. */
export function ReferralCreditBanner({ className }: { className: string }) {
  const { data: userId } = useMe({ select: ({ id }) => id })
  const { data: team } = useClinicTeam()
  const isEarner = team !== undefined && canEarnReferralCredit(team?.role ?? null)
  const { data: summary } = useReferralSummary({ enabled: isEarner })
  const [isClosed, setClosed] = useState(false)
  if (userId === undefined || !isEarner || !summary || isClosed || !hasCreditNews(userId, summary))
    return null

  const close = () => {
    markCreditSeen(userId, summary)
    setClosed(true)
  }
  return (
    <Banner
      icon={Icons.Gift}
      {...creditTexts(summary, team)}
      dismiss={{ label: t('referrals.banner.dismiss'), onDismiss: close }}
      className={className}
    />
  )
}

function creditTexts(summary: ReferralSummary, clinic: ClinicTeam | null) {
  const team = clinic?.name ?? t('teams.paymentFailed.fallbackTeam')
  if (summary.pendingCount > 0) {
    const amount = formatUsdCents(summary.pendingAmountCents)
    return {
      title: clinic
        ? t('referrals.banner.clinicPendingTitle', { team, amount })
        : t('referrals.banner.pendingTitle', { amount }),
      description: t('referrals.banner.pendingBody'),
    }
  }
  const amount = formatUsdCents(summary.creditedAmountCents)
  return {
    title: t('referrals.banner.creditedTitle'),
    description: clinic
      ? t('referrals.banner.clinicCreditedBody', { team, amount })
      : t('referrals.banner.creditedBody', { amount }),
  }
}
