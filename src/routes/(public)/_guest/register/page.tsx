import { useSearch } from '@tanstack/react-router'
import { Skeleton } from '@/components/kit/status/skeleton'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useRunOnce } from '@/hooks/use-run-once'
import { parseRedirectTarget } from '@/routes/redirect-target'
import { getAttribution, getStoredReferralCode } from '@/services/attribution'
import { invitationTokenFromRedirect, isTeamInvitationPath, useTeamInvitationInvitee } from '@/services/teams'
import { DesktopHandoffStatusView } from '../-components/desktop-handoff-status-view'
import { GuestLayout } from '../-components/layout/guest-layout'
import { isDesktopHandoffActive, useDesktopRedirect } from '../-sign-in/use-desktop-redirect'
import { RegisterForm } from './-components/register-form'
import { RegisterHeading } from './-components/register-heading'

/** Somebody on the way to a team invitation signs up with the address that it was sent to. */
export function RegisterPage() {
  const { redirect } = useSearch({ from: '/(public)/_guest' })
  const target = parseRedirectTarget(redirect)
  const invitationToken = invitationTokenFromRedirect(target)
  const invitee = useTeamInvitationInvitee(invitationToken ?? '', {
    enabled: invitationToken !== undefined,
    retry: false,
  })
  const { status, redirectToDesktop, reopenApp } = useDesktopRedirect()

  useRunOnce(() => {
    const source = getStoredReferralCode() ? 'referral' : getAttribution().utmSource
    track(ANALYTICS_EVENT.SIGN_UP_STARTED, { referral_source: source ?? undefined })
  })

  if (isDesktopHandoffActive(status)) return <DesktopHandoffStatusView status={status} onReopen={reopenApp} />
  return (
    <GuestLayout>
      <div className="flex flex-col gap-6">
        {invitee.isLoading ? (
          <>
            <RegisterHeading />
            <Skeleton className="h-96 w-full" />
          </>
        ) : (
          <RegisterForm
            isInvitedToTeam={target !== undefined && isTeamInvitationPath(target.to)}
            lockedEmail={invitee.data?.email}
            redirect={redirect}
            onDesktopCode={redirectToDesktop}
          />
        )}
      </div>
    </GuestLayout>
  )
}
