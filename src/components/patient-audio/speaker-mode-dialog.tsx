/*
 * Explains speaker mode in three steps and a privacy note, then starts it with the request from
 * the props. A nested warning follows the microphone label and, while that counts as a headset,
 * shows a banner and reports it to analytics. The warning does not block the start button.
 */
import { useEffect } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { HEADSET_WARNING_MOMENT } from '@/config/analytics/values'
import { t } from '@/i18n'
import { headsetLabelOf, useMicLabel } from '@/services/active-microphone'
import { startInSpeakerMode, type OpenRequest } from '@/services/patient-audio'
import { BackToChoice } from './back-to-choice'
import { HideInstructions } from './hide-instructions'
import { NumberedSteps } from './numbered-steps'
import { QuestionFrame } from './question-frame'

/**
 * The start button does not use this prefix: it borrows its label from the share dialog, so a
 * change to that text shows in both.
 */
const KEY = 'patientAudio.speakerMode'

export const SpeakerModeDialog = ({ request }: { request: OpenRequest }) => (
  <QuestionFrame
    title={t(`${KEY}.title`)}
    description={t(`${KEY}.intro`)}
    footer={
      <>
        <HideInstructions />
        <BackToChoice request={request} />
        <Button onClick={() => startInSpeakerMode(request)}>{t('patientAudio.share.continue')}</Button>
      </>
    }
  >
    <HeadsetWarning />
    <NumberedSteps steps={[t(`${KEY}.step1`), t(`${KEY}.step2`), t(`${KEY}.step3`)]} />
    <p className="text-sm text-base-foreground-muted">{t(`${KEY}.privacy`)}</p>
  </QuestionFrame>
)

/**
 * Reads the microphone label in a component of its own, so a change of device does not render the
 * whole dialog again.
 */
function HeadsetWarning() {
  const microphone = headsetLabelOf(useMicLabel())
  // Depends on the label, not on a yes or no: going from headset A to headset B reports a second
  // time, while going to null reports nothing.
  useEffect(() => {
    if (microphone === null) return
    track(ANALYTICS_EVENT.TELEHEALTH_HEADSET_WARNING_SHOWN, { moment: HEADSET_WARNING_MOMENT.START })
  }, [microphone])
  return (
    microphone !== null && (
      <Banner
        role="alert"
        variant="warning"
        placement="compact"
        icon={Icons.Headphones}
        title={t(`${KEY}.headsetWarning.title`, { microphone })}
        description={t(`${KEY}.headsetWarning.description`)}
      />
    )
  )
}
