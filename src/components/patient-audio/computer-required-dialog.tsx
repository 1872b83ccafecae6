import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { PATIENT_AUDIO_RESULT, type OpenRequest } from '@/services/patient-audio'
import { isDesktopOs } from '@/utils/client-environment'
import { DesktopAppPitch } from './desktop-app-pitch'
import { QuestionFrame } from './question-frame'

export const ComputerRequiredDialog = ({ request }: { request: OpenRequest }) => (
  <QuestionFrame
    title={t('patientAudio.computerRequired.title')}
    description={t('patientAudio.computerRequired.description')}
    footer={
      <Button onClick={() => request.answer(PATIENT_AUDIO_RESULT.CANCELLED)}>
        {t('patientAudio.computerRequired.gotIt')}
      </Button>
    }
  >
    {isDesktopOs() && <DesktopAppPitch />}
  </QuestionFrame>
)
