import { useState, type ComponentProps } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Tooltip } from '@/components/kit/overlays/tooltip'

type TooltipIconButtonProps = Omit<ComponentProps<typeof IconButton>, 'aria-label'> & { label: string }

/**
 * An icon whose name shows on hover and focus. As the button of a menu it stays silent while the menu is open, and
 * when the focus comes back from it.
 */
export function TooltipIconButton({ label, ...button }: TooltipIconButtonProps) {
  const isMenuOpen = button['aria-expanded'] === true
  const [isOpen, setOpen] = useState(false)
  const [isSilent, setSilent] = useState(false)
  if (isMenuOpen && !isSilent) setSilent(true)
  const speakAgain = () => setSilent(isMenuOpen)
  return (
    <Tooltip.Root open={isOpen && !isSilent} onOpenChange={setOpen}>
      <Tooltip.Trigger asChild onPointerMove={speakAgain} onBlur={speakAgain}>
        <IconButton variant="secondary" aria-label={label} {...button} />
      </Tooltip.Trigger>
      <Tooltip.Content>{label}</Tooltip.Content>
    </Tooltip.Root>
  )
}
