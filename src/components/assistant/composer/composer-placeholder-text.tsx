import { cn } from 'tailwind-variants'
import { t } from '@/i18n'

export interface PlaceholderTexts {
  placeholder?: string
  /** Takes its place on narrow screens. */
  compactPlaceholder?: string
}

/** Lies over the empty text field. */
export const ComposerPlaceholderText = ({ placeholder, compactPlaceholder }: PlaceholderTexts) => (
  <>
    <span className={cn(compactPlaceholder && 'max-md:hidden')}>{placeholder}</span>
    {compactPlaceholder && <span className="md:hidden">{compactPlaceholder}</span>}
  </>
)

export const WritingPlaceholderText = () => (
  <span className="animate-text-sweep bg-linear-to-r from-base-foreground-placeholder via-brand-ring to-base-foreground-placeholder bg-size-[200%_100%] bg-clip-text text-transparent">
    {t('chat.handoffWriting')}
  </span>
)
