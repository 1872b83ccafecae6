/*
 * Walks the user through sharing a browser tab: numbered steps beside a picture of the picker,
 * with an error banner above them once an attempt has failed. The dialog keeps no state of its
 * own, so progress and failure reach it only through the request prop. The footer button and the
 * button in the banner run the same handler, which hands that request to shareTab.
 */
import { ExtensionOfferBanner } from '@/components/browser-extension/extension-offer-banner'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Banner } from '@/components/kit/status/banner'
import { EXTENSION_OFFER_ENTRY_POINT } from '@/config/analytics/values'
import { t } from '@/i18n'
import { BROWSER_EXTENSION_CAPABILITY, useBrowserExtensionStatus } from '@/services/browser-extension'
import { shareTab, type OpenRequest } from '@/services/patient-audio'
import { BackToChoice } from './back-to-choice'
import { HideInstructions } from './hide-instructions'
import { NumberedSteps } from './numbered-steps'
import { QuestionFrame } from './question-frame'
import { SharePickerIllustration } from './share-picker-illustration'

/**
 * The failure texts are looked up with a key built at run time, so each failure value needs its
 * own title and description under `failure` in the translations.
 */
const KEY = 'patientAudio.share'

export function ShareTabDialog({ request }: { request: OpenRequest }) {
  // A failure shows the banner and also turns the footer label from continue to retry. While
  // capturing, the footer button is loading and the banner button is disabled.
  const { failure, isCapturing } = request
  // Only decides whether the hint at the bottom is shown; the share handler is the same with or
  // without the extension.
  const { hasCapability } = useBrowserExtensionStatus()
  // The promise is dropped on purpose: the outcome is not read here but shown from `failure` and
  // `isCapturing` on the request.
  const share = () => void shareTab(request)
  return (
    <QuestionFrame
      title={t(`${KEY}.title`)}
      description={t(`${KEY}.intro`)}
      footer={
        <>
          <HideInstructions />
          <BackToChoice request={request} />
          <Button isLoading={isCapturing} onClick={share}>
            {t(failure ? `${KEY}.retry` : `${KEY}.continue`)}
          </Button>
        </>
      }
    >
      {failure && (
        <Banner
          role="alert"
          variant="error"
          placement="compact"
          icon={Icons.AlertCircle}
          title={t(`${KEY}.failure.${failure}.title`)}
          description={t(`${KEY}.failure.${failure}.description`)}
          actions={
            <Button size="sm" variant="secondary" disabled={isCapturing} onClick={share}>
              {t(`${KEY}.retry`)}
            </Button>
          }
        />
      )}
      <ExtensionOfferBanner
        entryPoint={EXTENSION_OFFER_ENTRY_POINT.TELEHEALTH}
        title={t('browserExtension.offer.telehealth.title')}
        description={t('browserExtension.offer.telehealth.description')}
      />
      <div className="grid items-center gap-4 md:grid-cols-[5fr_3fr]">
        <SharePickerIllustration />
        <div className="grid gap-4 text-sm">
          <NumberedSteps steps={[t(`${KEY}.step1`), t(`${KEY}.step2`), t(`${KEY}.step3`)]} />
          <p className="text-base-foreground-muted">{t(`${KEY}.headphones`)}</p>
        </div>
      </div>
      {hasCapability(BROWSER_EXTENSION_CAPABILITY.TAB_CAPTURE) && (
        <p className="text-sm text-base-foreground-muted">{t(`${KEY}.extensionHint`)}</p>
      )}
    </QuestionFrame>
  )
}
