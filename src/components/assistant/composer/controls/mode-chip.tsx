import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { t } from '@/i18n'
import type { ComposerMode } from './use-chat-mode-toggles'

type ModeChipProps = Pick<ComposerMode, 'label' | 'description' | 'icon' | 'turnOff'>

/** A mode that is on. */
export const ModeChip = ({ label, description, icon: ModeIcon, turnOff }: ModeChipProps) => (
  <span
    data-slot="mode-chip"
    className="inline-flex h-8 items-center rounded-md bg-brand-background-subtle pl-2 text-sm font-medium text-brand-foreground-subtle"
  >
    <Tooltip.Root>
      <Tooltip.Trigger asChild>
        <span tabIndex={0} className="inline-flex items-center gap-1.5 rounded-sm focus-ring">
          <ModeIcon aria-hidden className="size-4" />
          {label}
        </span>
      </Tooltip.Trigger>
      <Tooltip.Content side="top" align="start" collisionPadding={16} className="max-w-72">
        <strong className="block">{label}</strong>
        {description}
      </Tooltip.Content>
    </Tooltip.Root>
    <IconButton
      size="xs"
      className="mx-1"
      icon={<Icons.X />}
      aria-label={t('chat.modes.turnOff', { mode: label })}
      onClick={turnOff}
    />
  </span>
)
