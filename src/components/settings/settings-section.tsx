import type { ComponentProps, ReactNode } from 'react'
import type { Icon } from '@/components/kit/foundations/icons'
import { Card } from '@/components/kit/status/card'
import { Eyebrow } from '@/components/kit/status/eyebrow'

type SettingsSectionProps = Pick<ComponentProps<typeof Card>, 'level'> & {
  label?: string
  /** Beside the label. */
  icon?: Icon
  /** At the end of the header line. */
  action?: ReactNode
  children: ReactNode
}

/** A card of settings, one row for each. */
export const SettingsSection = ({
  label,
  icon: LabelIcon,
  action,
  level,
  children,
}: SettingsSectionProps) => (
  <Card level={level} className="flex flex-col gap-4 border border-base-border">
    {(label || action) && (
      <div className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2">
        {label && (
          <Eyebrow className="flex items-center gap-2">
            {LabelIcon && <LabelIcon aria-hidden className="size-4 text-brand-foreground-subtle" />}
            {label}
          </Eyebrow>
        )}
        <div className="ml-auto">{action}</div>
      </div>
    )}
    <div className="flex flex-col divide-y divide-base-border">{children}</div>
  </Card>
)
