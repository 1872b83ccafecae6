/*
 * Shows a feature announcement with a headline, a video and two buttons. Whether it is open is up
 * to the caller, who hears of a change through onOpenChange. Both buttons close the dialog, and
 * one of them is also a link to the chat. The headline exists twice: as the hidden title that
 * names the dialog for screen readers, and as visible text that is hidden from them, so it isn't
 * read out twice.
 */
import { Link } from '@tanstack/react-router'
import { Badge } from '@/components/kit/status/badge'
import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { prefersReducedMotion } from '@/utils/drawing/reduced-motion'

/**
 * Without slashes at its ends, because asset adds the one after it and the base URL brings the one
 * before.
 */
const NEW_FEATURES_VIDEO_DIR = 'videos/new-features/ai-assistant'

/**
 * With a base of "/", the poster becomes
 * /videos/new-features/ai-assistant/ai-assistant-poster.jpg.
 */
const asset = (file: string) => `${import.meta.env.BASE_URL}${NEW_FEATURES_VIDEO_DIR}/${file}`

type NewFeaturesDialogProps = { open: boolean; onOpenChange: (isOpen: boolean) => void }

/** Presents the assistant to everybody who was here before it. */
export const NewFeaturesDialog = (props: NewFeaturesDialogProps) => (
  <Dialog.Root {...props}>
    <Dialog.Content
      size="wide"
      initialFocus="content"
      aria-describedby={undefined}
      className="gap-6 sm:grid sm:grid-cols-[2fr_3fr] sm:gap-8 sm:p-8"
    >
      <Dialog.Title className="sr-only">{t('newFeatures.aiAssistant.headline')}</Dialog.Title>
      <div className="flex flex-col items-start gap-4">
        <Badge size="sm" appearance="outline">
          {t('newFeatures.aiAssistant.pill')}
        </Badge>
        <p aria-hidden className="text-3xl font-semibold text-balance max-sm:text-2xl">
          {t('newFeatures.aiAssistant.headline')}
        </p>
        <p className="mt-auto flex items-center gap-2 text-sm font-semibold text-brand-foreground-subtle">
          {t('newFeatures.aiAssistant.featureName')}
          <Icons.ArrowRight aria-hidden />
        </p>
      </div>
      <div className="flex flex-col gap-4 sm:pt-6">
        <AssistantVideo />
        <div className="grid gap-1">
          <h3 className="font-semibold">{t('newFeatures.aiAssistant.featureName')}</h3>
          <p className="text-sm text-base-foreground-muted">{t('newFeatures.aiAssistant.description')}</p>
        </div>
        <Dialog.Footer className="max-sm:sticky max-sm:-bottom-6 max-sm:-mx-6 max-sm:bg-base-background max-sm:px-6 max-sm:pb-4">
          <Dialog.Close asChild>
            <Button variant="secondary">{t('newFeatures.aiAssistant.dismiss')}</Button>
          </Dialog.Close>
          <Dialog.Close asChild>
            <Button asChild>
              <Link to="/chat">{t('newFeatures.aiAssistant.tryIt')}</Link>
            </Button>
          </Dialog.Close>
        </Dialog.Footer>
      </div>
    </Dialog.Content>
  </Dialog.Root>
)

/**
 * The browser takes the first source that it can play, so their order matters: the narrow one
 * comes first with its media query, and 720p is reached only if 1080p can't be used. The limit of
 * 639px matches the sm classes, where the frame turns from 4/5 to a wide one.
 */
function AssistantVideo() {
  // With reduced motion the video waits on its poster and gets controls, so it can still be
  // started by hand. Otherwise it starts alone, for which browsers generally require it to be
  // muted.
  const isStill = prefersReducedMotion()
  return (
    <video
      autoPlay={!isStill}
      controls={isStill}
      loop
      muted
      playsInline
      poster={asset('ai-assistant-poster.jpg')}
      className="aspect-4/5 w-full rounded-xl border border-base-border object-cover sm:aspect-video"
    >
      <source media="(max-width: 639px)" src={asset('ai-assistant-mobile.mp4')} type="video/mp4" />
      <source src={asset('ai-assistant-1080p.mp4')} type="video/mp4" />
      <source src={asset('ai-assistant-720p.mp4')} type="video/mp4" />
      {t('newFeatures.aiAssistant.videoUnsupported')}
    </video>
  )
}
