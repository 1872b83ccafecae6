import { useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import { useFormState, type Control, type FieldValues, type UseFormReturn } from 'react-hook-form'
import { cn } from 'tailwind-variants'
import { t } from '@/i18n'
import { FormError } from './form-error'
import { findErrorWithoutPlace } from './error-without-place'

type FormProps<Values extends FieldValues, Output> = {
  form: UseFormReturn<Values, unknown, Output>
  /** Called with what the schema made of the values, and with those that the fields showed before they were changed. */
  onSubmit: (values: Output, shown: Values) => unknown
  /** The buttons. */
  footer: ReactNode
  className?: string
  children: ReactNode
}

/** Fields, then the form's own message, then the buttons. Whatever refuses the form can be read. */
export function Form<Values extends FieldValues, Output>({
  form,
  onSubmit,
  footer,
  className,
  children,
}: FormProps<Values, Output>) {
  const { fields, waitFor } = useFieldsOfSentForm()
  return (
    <form
      noValidate
      className={cn('flex flex-col gap-4', className)}
      onSubmit={(event) => {
        // The form may stand in a dialog inside another form, which React would submit as well.
        event.stopPropagation()
        // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- `useSchemaForm` asks for all of them
        const shown = form.formState.defaultValues as Values
        void form.handleSubmit((values) => waitFor(() => onSubmit(values, shown)))(event)
      }}
    >
      <fieldset {...fields} className="contents">
        {children}
      </fieldset>
      <FormMessage control={form.control} />
      {footer}
    </form>
  )
}

/** What is typed while the answer is on its way would be neither saved nor kept. */
function useFieldsOfSentForm() {
  const ref = useRef<HTMLFieldSetElement>(null)
  const focused = useRef<Element>(null)
  const [isSending, setSending] = useState(false)
  // A field that is disabled loses the focus.
  useLayoutEffect(() => {
    if (!isSending && ref.current && focused.current) returnFocus(ref.current, focused.current)
  }, [isSending])
  async function waitFor(send: () => unknown) {
    focused.current = document.activeElement
    setSending(true)
    try {
      await send()
    } finally {
      setSending(false)
    }
  }
  return { fields: { ref, disabled: isSending }, waitFor }
}

/** To what was refused, else to where it was. Whoever has gone on beside the form stays there. */
function returnFocus(fields: HTMLFieldSetElement, before: Element) {
  const now = document.activeElement
  if (!now?.contains(fields) && !fields.form?.contains(now)) return
  const next = fields.querySelector('[aria-invalid=true]') ?? before
  if (next instanceof HTMLElement) next.focus()
}

function FormMessage<Values extends FieldValues, Output>({
  control,
}: {
  control: Control<Values, unknown, Output>
}) {
  const { errors } = useFormState({ control })
  const error = errors.root ?? findErrorWithoutPlace(errors)
  return error && <FormError role="alert" errorMessage={error.message || t('common.requestError')} />
}
