import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { goBackToChoice, type OpenRequest } from '@/services/patient-audio'
import { isDesktopOs } from '@/utils/client-environment'

/** Only where the desktop application was offered before. */
export const BackToChoice = ({ request }: { request: OpenRequest }) =>
  isDesktopOs() && (
    <Button variant="secondary" onClick={() => goBackToChoice(request)}>
      {t('patientAudio.backToApp')}
    </Button>
  )
