import { Toolbar } from 'radix-ui'
import type { ComponentProps } from 'react'
import { IconButton } from '../actions/icon-button'

type RichTextToolbarButtonProps = ComponentProps<typeof IconButton> & { label: string; isActive: boolean }

export function RichTextToolbarButton({ label, isActive, ...props }: RichTextToolbarButtonProps) {
  return (
    <Toolbar.Button asChild>
      <IconButton
        size="sm"
        aria-label={label}
        title={label}
        aria-pressed={isActive}
        data-active={isActive}
        {...props}
      />
    </Toolbar.Button>
  )
}
