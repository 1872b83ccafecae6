import { IconButton, type IconButtonProps } from '@/components/kit/actions/icon-button'
import { Tooltip } from '@/components/kit/overlays/tooltip'

type MessageActionButtonProps = Omit<IconButtonProps, 'aria-label'> & { label: string }

/** A small button that says below itself what it does. */
export const MessageActionButton = ({ label, ...button }: MessageActionButtonProps) => (
  <Tooltip.Root>
    <Tooltip.Trigger asChild>
      <IconButton size="sm" className="pointer-coarse:size-10" aria-label={label} {...button} />
    </Tooltip.Trigger>
    <Tooltip.Content side="bottom">{label}</Tooltip.Content>
  </Tooltip.Root>
)
