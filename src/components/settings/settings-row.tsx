import type { ReactNode } from 'react'
import { cn } from 'tailwind-variants'

type SettingsRowProps = {
  title: ReactNode
  description?: ReactNode
  /** On phones a control stands below the text, or `inline` at its side, as switches do. */
  controlPlacement?: 'responsive' | 'inline'
  /** Across the whole row, below text and control. */
  footerContent?: ReactNode
  /** What changes the setting. */
  children?: ReactNode
}

export const SettingsRow = ({
  title,
  description,
  controlPlacement = 'responsive',
  footerContent,
  children,
}: SettingsRowProps) => (
  <div data-slot="settings-row" className="grid gap-3 py-4 first:pt-0 last:pb-0">
    <div
      className={cn(
        'flex justify-between gap-x-6 gap-y-3',
        controlPlacement === 'inline'
          ? 'items-start md:items-center'
          : 'flex-wrap items-center max-md:flex-col max-md:items-stretch',
      )}
    >
      <div className="grid min-w-0 flex-1 gap-0.5 md:basis-64">
        <h2 className="flex items-center gap-2 text-sm font-semibold">{title}</h2>
        {description && <p className="text-sm wrap-anywhere text-base-foreground-muted">{description}</p>}
      </div>
      {children && (
        <div
          className={cn('flex items-center gap-2', controlPlacement === 'inline' ? 'shrink-0' : 'flex-wrap')}
        >
          {children}
        </div>
      )}
    </div>
    {footerContent}
  </div>
)
