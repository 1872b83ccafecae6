import { cn } from 'tailwind-variants'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Popover } from '@/components/kit/overlays/popover'
import type { MemoryVariant } from './memory-card'

type MemoryHelpPopoverProps = { label: string; paragraphs: readonly string[]; variant: MemoryVariant }

export const MemoryHelpPopover = ({ label, paragraphs, variant }: MemoryHelpPopoverProps) => (
  <Popover.Root>
    <Popover.Trigger asChild>
      <IconButton size="xs" icon={<Icons.Info />} aria-label={label} />
    </Popover.Trigger>
    <Popover.Content aria-label={label} className={cn('grid gap-2', variant === 'compact' && 'text-xs')}>
      {paragraphs.map((paragraph) => (
        <p key={paragraph}>{paragraph}</p>
      ))}
    </Popover.Content>
  </Popover.Root>
)
