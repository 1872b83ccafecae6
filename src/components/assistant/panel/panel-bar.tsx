import type { ReactElement, ReactNode } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { t } from '@/i18n'
import { useAssistantPanelStore } from '@/services/layout'
import { focusAfter } from '@/utils/focus-and-presses/focus-after'

export function PanelBar({ children }: { children?: ReactNode }) {
  const { close } = useAssistantPanelStore()
  return (
    <header className="flex min-h-(--top-bar-height) items-center gap-1 border-b border-base-border pr-2 pl-4">
      <h2 className="grow text-sm font-semibold">{t('chat.title')}</h2>
      {children}
      <Named label={t('common.close')}>
        <IconButton
          size="sm"
          icon={<Icons.Close />}
          aria-label={t('common.close')}
          onClick={() => focusAfter(close, '[data-shell-assistant-rail]')}
        />
      </Named>
    </header>
  )
}

export const Named = ({ label, children }: { label: string; children: ReactElement }) => (
  <Tooltip.Root>
    <Tooltip.Trigger asChild>{children}</Tooltip.Trigger>
    <Tooltip.Content>{label}</Tooltip.Content>
  </Tooltip.Root>
)
