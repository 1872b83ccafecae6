import type { ReactElement } from 'react'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { t } from '@/i18n'

type UpdateBlockedTooltipProps = { children: ReactElement; isBlocked: boolean }

/** Says beside an update control why it does nothing while a session is recorded. */
export function UpdateBlockedTooltip({ children, isBlocked }: UpdateBlockedTooltipProps) {
  return (
    <Tooltip.Root>
      <Tooltip.Trigger asChild>{children}</Tooltip.Trigger>
      {isBlocked && <Tooltip.Content side="right">{t('update.blockedDuringSession')}</Tooltip.Content>}
    </Tooltip.Root>
  )
}
