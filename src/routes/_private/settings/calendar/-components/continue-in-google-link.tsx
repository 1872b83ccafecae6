import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'

/** For somebody whose browser did not come forward with the consent page. */
export const ContinueInGoogleLink = ({ address }: { address: string | null }) =>
  address && (
    <Button asChild variant="tertiary" size="inline">
      <a href={address} target="_blank" rel="noopener noreferrer">
        {t('settings.calendar.waiting.openManually')}
      </a>
    </Button>
  )
