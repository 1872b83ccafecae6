import { BrandMark } from '@/components/kit/foundations/brand-mark'
import { t } from '@/i18n'

/** Until it is known who is signed in. */
export const PrivatePending = () => (
  <main role="status" aria-label={t('login.preparingWorkspace')} className="grid h-dvh place-items-center">
    <BrandMark isThinking className="size-12" />
  </main>
)
