import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { stayInBrowser, type OpenRequest } from '@/services/patient-audio'
import { DesktopAppPitch } from './desktop-app-pitch'
import { QuestionFrame } from './question-frame'

export const ChoiceDialog = ({ request }: { request: OpenRequest }) => (
  <QuestionFrame
    title={t('patientAudio.question')}
    description={t('patientAudio.questionHint')}
    footer={
      <Button variant="secondary" onClick={() => stayInBrowser(request)}>
        {t('patientAudio.continueInBrowser')}
      </Button>
    }
  >
    <DesktopAppPitch />
  </QuestionFrame>
)
