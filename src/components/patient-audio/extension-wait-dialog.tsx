import { useEffect, useEffectEvent } from 'react'
import { Button } from '@/components/kit/actions/button'
import { MessageNotice } from '@/components/kit/status/message-notice'
import { t } from '@/i18n'
import {
  BROWSER_EXTENSION_CAPABILITY,
  CALL_PLATFORM_NAME,
  EXTENSION_POLL_MS,
  focusCallTab,
  useAwaitingCallDetected,
  useAwaitingCallPlatform,
  useBrowserExtensionStatus,
  useCallTabReadyAt,
} from '@/services/browser-extension'
import {
  buildInstallSteps,
  EXTENSION_INSTALL_STEP,
  PATIENT_AUDIO_RESULT,
  shareTabInstead,
  takeCallTab,
  type OpenRequest,
} from '@/services/patient-audio'
import { HandoffIllustration } from './handoff-illustration'
import { HandoffSteps } from './handoff-steps'
import { QuestionFrame } from './question-frame'

const KEY = 'patientAudio.extensionWait'

/** The clinician goes to the call and clicks on the extension there. */
export function ExtensionWaitDialog({ request }: { request: OpenRequest }) {
  const isCallDetected = useAwaitingCallDetected() === true
  const callPlatform = useAwaitingCallPlatform()
  const platform = callPlatform && CALL_PLATFORM_NAME[callPlatform]
  const { isInstalled, pinned, hasCapability } = useBrowserExtensionStatus({ pollEveryMs: EXTENSION_POLL_MS })
  const { current, steps } = buildInstallSteps({ isInstalled, pinned, isCallDetected })
  const canFocusCall = hasCapability(BROWSER_EXTENSION_CAPABILITY.FOCUS_CALL_TAB)
  useCallTabClick(request)
  return (
    <QuestionFrame
      title={t(isCallDetected ? `${KEY}.title` : `${KEY}.noCallTitle`)}
      description={t(isCallDetected ? `${KEY}.description` : `${KEY}.noCallDescription`)}
      footer={
        <>
          {(current !== EXTENSION_INSTALL_STEP.CLICK || request.hasCallTabFailed) && (
            <Button variant="tertiary" className="sm:me-auto" onClick={() => shareTabInstead(request)}>
              {t(`${KEY}.shareInstead`)}
            </Button>
          )}
          <Button variant="secondary" onClick={() => request.answer(PATIENT_AUDIO_RESULT.CANCELLED)}>
            {t('common.cancel')}
          </Button>
          {canFocusCall && isCallDetected && (
            <Button onClick={focusCallTab}>
              {platform ? t(`${KEY}.goToPlatformCall`, { platform }) : t(`${KEY}.goToCall`)}
            </Button>
          )}
        </>
      }
    >
      {request.hasCallTabFailed && <MessageNotice>{t(`${KEY}.captureFailed`)}</MessageNotice>}
      <HandoffIllustration step={current} />
      <HandoffSteps steps={steps} platform={platform} />
    </QuestionFrame>
  )
}

function useCallTabClick(request: OpenRequest) {
  const readyAt = useCallTabReadyAt()
  const onReady = useEffectEvent((at: number) => {
    const isForThisRequest = request.waitingSince !== null && at >= request.waitingSince
    if (isForThisRequest && !request.isCapturing) void takeCallTab(request)
  })
  useEffect(() => {
    if (readyAt !== null) onReady(readyAt)
  }, [readyAt])
}
