/*
 * Shows how a calendar consent ended and gets the claim to the side that has to save it. A
 * connected desktop claim skips the backend call here and travels in a link; otherwise
 * `useCalendarClaim` supplies the outcome, which is undefined until its request has been answered.
 * The outcome then goes to a desktop card that opens the application, or to a web result that
 * leads back to the settings.
 */
import { getRouteApi, useNavigate } from '@tanstack/react-router'
import { useEffect } from 'react'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { t } from '@/i18n'
import { WorkingView } from '../../../-components/working-view'
import {
  desktopCalendarClaimLink,
  desktopCalendarStatusLink,
  followDesktopLink,
  useAutomaticDesktopLink,
} from '../../-components/desktop-links'
import { IntegrationResultCard } from '../../-components/integration-result-card'
import { useCalendarClaim, type CalendarOutcome } from './use-calendar-claim'

const route = getRouteApi('/integrations/google-calendar/complete')

/** Google's consent page leads here. A consent that the desktop application began is saved there, not in the browser. */
export function CalendarResultPage() {
  const { claim, client, status } = route.useSearch()
  const isForDesktop = client === 'desktop'
  // For example, `client=desktop&status=connected&claim=abc` gives `abc`, and the outcome is
  // `connected` at once. With the claim left out this is undefined, the hook answers `error`, and
  // that status is what the application receives.
  const desktopClaim = isForDesktop && status === 'connected' ? claim : undefined
  // Switched off for a desktop claim, as saving it here would use it up before the application
  // gets it.
  const claimed = useCalendarClaim({ claim, status, isEnabled: !desktopClaim })
  const outcome = desktopClaim ? 'connected' : claimed
  return (
    <PublicPageFrame>
      {!outcome ? (
        <WorkingView text={t('calendarResult.claiming')} />
      ) : isForDesktop ? (
        <DesktopResult outcome={outcome} claim={desktopClaim} />
      ) : (
        <WebResult outcome={outcome} />
      )}
    </PublicPageFrame>
  )
}

function DesktopResult({ outcome, claim }: { outcome: CalendarOutcome; claim?: string }) {
  const statusLink = desktopCalendarStatusLink(outcome)
  useAutomaticDesktopLink(claim ? desktopCalendarClaimLink(claim) : statusLink)
  return (
    <CalendarResultCard
      outcome={outcome}
      fallback={t('calendarResult.fallback')}
      // The claim itself works only once.
      onBack={() => followDesktopLink(statusLink)}
    />
  )
}

function WebResult({ outcome }: { outcome: CalendarOutcome }) {
  const navigate = useNavigate()
  const isConnected = outcome === 'connected'
  // `replace` takes this address out of the history, so going back does not lead to a claim that
  // has been used.
  useEffect(() => {
    if (isConnected) void navigate({ to: '/settings/calendar', replace: true })
  }, [isConnected, navigate])
  if (isConnected) return <WorkingView text={t('calendarResult.claiming')} />
  return <CalendarResultCard outcome={outcome} onBack={() => void navigate({ to: '/settings/calendar' })} />
}

/**
 * `satisfies` makes an outcome without a look a type error, while `as const` keeps the exact
 * values that the card accepts.
 */
const LOOK = {
  connected: 'success',
  denied: 'info',
  error: 'failure',
  signedOut: 'info',
  wrongUser: 'info',
} as const satisfies Record<CalendarOutcome, string>

type CalendarResultCardProps = { outcome: CalendarOutcome; fallback?: string; onBack: () => void }

const CalendarResultCard = ({ outcome, ...rest }: CalendarResultCardProps) => (
  <IntegrationResultCard
    outcome={LOOK[outcome]}
    title={t(`calendarResult.${outcome}.title`)}
    body={t(`calendarResult.${outcome}.body`)}
    backLabel={t('calendarResult.back')}
    {...rest}
  />
)
