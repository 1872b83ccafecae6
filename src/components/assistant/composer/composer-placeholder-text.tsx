import { cn } from 'tailwind-variants'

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
