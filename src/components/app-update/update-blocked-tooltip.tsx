import type { ReactElement } from 'react'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { t } from '@/i18n'
import { useHasLiveVisit } from '@/services/live-session'

type UpdateBlockedTooltipProps = { children: ReactElement; isBlocked: boolean }

/** Says beside an update control why it does nothing while a session is recorded, or a recording is on its way. */
export function UpdateBlockedTooltip({ children, isBlocked }: UpdateBlockedTooltipProps) {
  const reason = useHasLiveVisit() ? 'blockedDuringSession' : 'blockedDuringUpload'
  return (
    <Tooltip.Root>
      <Tooltip.Trigger asChild>{children}</Tooltip.Trigger>
      {isBlocked && <Tooltip.Content side="right">{t(`update.${reason}`)}</Tooltip.Content>}
    </Tooltip.Root>
  )
}
