import type { ComponentProps, RefObject } from 'react'
import { Popover } from '@/components/kit/overlays/popover'
import { sourceKey } from '@/services/assistant'
import { CitationSpotRow } from './citation-spot-row'
import type { NamedSource } from './patient-file-names'

type CitationPopoverProps = ComponentProps<typeof Popover.Content> & {
  chip: RefObject<HTMLButtonElement | null>
  label: string
  sources: readonly NamedSource[]
  onClose: () => void
  onEscape: () => void
}

/** Opens under a mouse that passes by: it takes no focus and gives none back. */
export const CitationPopover = ({
  chip,
  label,
  sources,
  onClose,
  onEscape,
  ...props
}: CitationPopoverProps) => (
  <Popover.Root open onOpenChange={(isOpen) => !isOpen && onClose()}>
    <Popover.Anchor virtualRef={chip} />
    <Popover.Content
      aria-label={label}
      align="start"
      collisionPadding={16}
      className="ph-no-capture max-h-[min(20rem,var(--radix-popover-content-available-height))] w-auto max-w-[min(20rem,var(--radix-popover-content-available-width))] p-3"
      onOpenAutoFocus={(event) => event.preventDefault()}
      onCloseAutoFocus={(event) => event.preventDefault()}
      onEscapeKeyDown={onEscape}
      onFocusOutside={(event) => event.preventDefault()}
      onPointerDownOutside={(event) => {
        if (event.target instanceof Node && chip.current?.contains(event.target)) event.preventDefault()
      }}
      {...props}
    >
      <ul className="grid gap-3">
        {sources.map((source) => (
          <li key={sourceKey(source)}>
            <CitationSpotRow source={source} />
          </li>
        ))}
      </ul>
    </Popover.Content>
  </Popover.Root>
)
