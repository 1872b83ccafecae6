import { useId, useState, type ComponentProps } from 'react'

/** What the button of a layer has to know of it. */
export type LayerButton = Pick<
  ComponentProps<'button'>,
  'aria-haspopup' | 'aria-expanded' | 'aria-controls' | 'onClick'
>

export type Layer = {
  id: string
  /** The button that opened it. */
  button: HTMLButtonElement
  open: boolean
  onOpenChange: (isOpen: boolean) => void
}

/** A button, and the layer that it opens: undefined until then, for a week has sixty of them. */
export function useLayer(): { button: LayerButton; layer: Layer | undefined } {
  const id = useId()
  const [button, setButton] = useState<HTMLButtonElement>()
  const [isOpen, setOpen] = useState(false)
  return {
    button: {
      'aria-haspopup': 'dialog',
      'aria-expanded': isOpen,
      'aria-controls': isOpen ? id : undefined,
      onClick: ({ currentTarget }) => {
        setButton(currentTarget)
        setOpen(!isOpen)
      },
    },
    layer: button && { id, button, open: isOpen, onOpenChange: setOpen },
  }
}
