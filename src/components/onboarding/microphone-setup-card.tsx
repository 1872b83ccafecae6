import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { MIC_PERMISSION_STATE, type MicPermissionState } from '@/services/onboarding'
import { WELCOME_CARD_STATUS, WelcomeOptionCard } from './welcome-option-card'

export type MicrophoneSetupCardProps = {
  status: MicPermissionState
  onAllow: () => Promise<void>
  onOpenSettings: () => void
  onRelaunch: () => void
}

/** How the computer's own permission for the microphone stands, and what to do about it. */
export function MicrophoneSetupCard({
  status,
  onAllow,
  onOpenSettings,
  onRelaunch,
}: MicrophoneSetupCardProps) {
  const off = {
    icon: Icons.Mic,
    status: WELCOME_CARD_STATUS.IDLE,
    title: t('onboarding.welcome.microphone.title'),
  }
  switch (status) {
    case MIC_PERMISSION_STATE.GRANTED:
      return (
        <WelcomeOptionCard
          icon={Icons.Mic}
          status={WELCOME_CARD_STATUS.DONE}
          pill={t('onboarding.welcome.microphone.done.pill')}
          title={t('onboarding.welcome.microphone.done.title')}
          body={t('onboarding.welcome.microphone.done.body')}
        />
      )
    case MIC_PERMISSION_STATE.RESTRICTED:
      return <WelcomeOptionCard {...off} body={t('onboarding.welcome.microphone.restricted.body')} />
    case MIC_PERMISSION_STATE.DENIED:
      return (
        <WelcomeOptionCard
          {...off}
          body={t('onboarding.welcome.microphone.denied.body')}
          steps={(['open', 'toggle', 'relaunch'] as const).map((step) => ({
            label: t(`onboarding.welcome.microphone.denied.steps.${step}.label`),
            text: t(`onboarding.welcome.microphone.denied.steps.${step}.text`),
          }))}
          actions={
            <>
              <Button PrefixIcon={<Icons.Settings />} onClick={onOpenSettings}>
                {t('onboarding.welcome.microphone.denied.openSettings')}
              </Button>
              <Button variant="secondary" PrefixIcon={<Icons.RefreshCw />} onClick={onRelaunch}>
                {t('onboarding.welcome.microphone.denied.relaunch')}
              </Button>
            </>
          }
        />
      )
    case MIC_PERMISSION_STATE.NOT_DETERMINED:
      return (
        <WelcomeOptionCard
          {...off}
          body={t('onboarding.welcome.microphone.body')}
          benefits={[
            {
              icon: Icons.Check,
              label: t('onboarding.welcome.microphone.benefits.once.label'),
              text: t('onboarding.welcome.microphone.benefits.once.text'),
            },
          ]}
          actions={<AllowButton onAllow={onAllow} />}
        />
      )
  }
}

function AllowButton({ onAllow }: Pick<MicrophoneSetupCardProps, 'onAllow'>) {
  const [isAsking, setAsking] = useState(false)
  const ask = async () => {
    setAsking(true)
    await onAllow()
    setAsking(false)
  }
  return (
    <Button PrefixIcon={<Icons.Mic />} isLoading={isAsking} onClick={ask}>
      {t('onboarding.welcome.microphone.action')}
    </Button>
  )
}
