import { PrivacyPolicyLink } from '@/components/agreements/legal-links'
import { GuaranteeList } from '@/components/connections/guarantee-list'
import { calendarGuarantees } from '@/components/google-calendar/calendar-guarantees'
import type { GoogleCalendarConnection } from '@/components/google-calendar/use-google-calendar-connection'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Card } from '@/components/kit/status/card'
import { Spinner } from '@/components/kit/status/spinner'
import { RichText, t } from '@/i18n'
import { CALENDAR_CONNECTION_STATE } from '@/services/google-calendar'
import { ContinueInGoogleLink } from './continue-in-google-link'

/** What connecting brings, and the way to do it. */
export const CalendarValueProposition = ({ calendar }: { calendar: GoogleCalendarConnection }) => (
  <Card className="grid gap-5 border border-base-border">
    <h2 className="text-lg font-semibold">{t('settings.calendar.valueProposition.title')}</h2>
    <p className="text-base-foreground-muted">{t('settings.calendar.valueProposition.body')}</p>
    <GuaranteeList
      className="rounded-lg bg-base-background-muted p-4"
      items={[
        { id: 'choose', icon: Icons.List, text: t('settings.calendar.guarantees.choose') },
        ...calendarGuarantees(),
      ]}
    />
    <p className="text-sm text-base-foreground-muted">
      <RichText
        textKey="settings.calendar.valueProposition.privacy"
        tags={{ privacy: (run) => <PrivacyPolicyLink>{run}</PrivacyPolicyLink> }}
      />
    </p>
    {calendar.state === CALENDAR_CONNECTION_STATE.connecting ? (
      <WaitingForGoogle calendar={calendar} />
    ) : (
      <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
        <Button
          size="lg"
          PrefixIcon={<Icons.GoogleCalendarLogoIcon />}
          isLoading={calendar.isConnecting}
          onClick={calendar.connect}
        >
          {t('settings.calendar.valueProposition.connect')}
        </Button>
        <span className="text-sm text-base-foreground-muted">
          {t('settings.calendar.valueProposition.connectHint')}
        </span>
      </div>
    )}
  </Card>
)

const WaitingForGoogle = ({ calendar }: { calendar: GoogleCalendarConnection }) => (
  <div role="status" className="grid gap-3 rounded-lg border border-base-border p-4 text-sm">
    <p className="flex items-center gap-2 font-semibold">
      <Spinner />
      {t('settings.calendar.waiting.title')}
    </p>
    <p className="text-base-foreground-muted">{t('settings.calendar.waiting.description')}</p>
    <ContinueInGoogleLink address={calendar.authorizationUrl} />
    <div className="flex flex-wrap gap-2">
      <Button variant="tertiary" size="sm" onClick={calendar.cancelWaiting}>
        {t('settings.calendar.waiting.cancel')}
      </Button>
      <Button variant="secondary" size="sm" onClick={() => void calendar.confirmConsentFinished()}>
        {t('settings.calendar.waiting.finished')}
      </Button>
    </div>
  </div>
)
