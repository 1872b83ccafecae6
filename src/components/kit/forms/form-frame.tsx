import { useLayoutEffect, useRef, type ComponentProps, type FormEvent, type ReactNode } from 'react'

type FormFrameProps = Omit<ComponentProps<'form'>, 'onSubmit'> & {
  /** Its answer is on its way. */
  isSending: boolean
  onSubmit: (event: FormEvent<HTMLFormElement>) => unknown
  /** Buttons that say themselves when they can be pressed. */
  footer?: ReactNode
}

/**
 * Every form stands in this one. While its answer is on its way its fields take nothing: what is typed or chosen then
 * would be neither saved nor kept.
 */
export function FormFrame({ isSending, onSubmit, footer, children, ...props }: FormFrameProps) {
  const fields = useRef<HTMLFieldSetElement>(null)
  const focused = useRef<Element>(null)
  // A field that is disabled loses the focus.
  useLayoutEffect(() => {
    if (!isSending && fields.current && focused.current) returnFocus(fields.current, focused.current)
  }, [isSending])
  return (
    // oxlint-disable-next-line react/forbid-elements -- the one that all others use
    <form
      noValidate
      {...props}
      onSubmit={(event) => {
        event.preventDefault()
        // It may stand in a dialog inside another form, which React would submit as well.
        event.stopPropagation()
        focused.current = document.activeElement
        onSubmit(event)
      }}
    >
      {/* It groups nothing: some screen readers would say so. */}
      <fieldset ref={fields} role="none" disabled={isSending} className="contents">
        {children}
      </fieldset>
      {footer}
    </form>
  )
}

/** To what was refused, else to where it was. Whoever has gone on beside the form stays there. */
function returnFocus(fields: HTMLFieldSetElement, before: Element) {
  const now = document.activeElement
  if (!now?.contains(fields) && !fields.form?.contains(now)) return
  const next = fields.querySelector('[aria-invalid=true]') ?? before
  if (next instanceof HTMLElement) next.focus()
}
