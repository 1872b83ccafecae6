import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Composer } from '@/components/kit/text/composer'
import { t } from '@/i18n'
import { ComposerPlaceholderText, type PlaceholderTexts } from './composer-placeholder-text'

type ComposerPlaceholderProps = PlaceholderTexts & { isCompactOnMobile?: boolean }

/** Stands where the composer will be, without doing anything. */
export const ComposerPlaceholder = ({ isCompactOnMobile = true, ...texts }: ComposerPlaceholderProps) => (
  <div data-slot="composer-placeholder" aria-hidden inert>
    <Composer
      isCompactOnMobile={isCompactOnMobile}
      footerStart={<IconButton size="sm" icon={<Icons.Plus />} aria-label={t('chat.addContext')} />}
      footerEnd={
        <IconButton size="sm" variant="primary" icon={<Icons.Send />} aria-label={t('chat.send')} disabled />
      }
    >
      <p className="min-h-11 py-1 text-base text-base-foreground-placeholder">
        <ComposerPlaceholderText {...texts} />
      </p>
    </Composer>
  </div>
)
