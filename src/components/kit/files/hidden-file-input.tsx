import type { ComponentProps } from 'react'

/** A file input that other controls click. */
export function HiddenFileInput(props: Omit<ComponentProps<'input'>, 'type'>) {
  return (
    <input data-slot="hidden-file-input" {...props} type="file" hidden aria-hidden="true" tabIndex={-1} />
  )
}
