import { useEffect, useRef, type ReactNode } from 'react'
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
  return (
    <form
      noValidate
      className={cn('flex flex-col gap-4', className)}
      onSubmit={(event) => {
        // The form may stand in a dialog inside another form, which React would submit as well.
        event.stopPropagation()
        // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- `useSchemaForm` asks for all of them
        const shown = form.formState.defaultValues as Values
        void form.handleSubmit((values) => onSubmit(values, shown))(event)
      }}
    >
      <Fields control={form.control}>{children}</Fields>
      <FormMessage control={form.control} />
      {footer}
    </form>
  )
}

type PartProps<Values extends FieldValues, Output> = { control: Control<Values, unknown, Output> }

/** What is typed while the answer is on its way would be neither saved nor kept. */
function Fields<Values extends FieldValues, Output>({
  control,
  children,
}: PartProps<Values, Output> & { children: ReactNode }) {
  const { isSubmitting } = useFormState({ control })
  const fields = useRef<HTMLFieldSetElement>(null)
  useEffect(() => {
    if (!isSubmitting) return undefined
    // A field that is disabled loses the focus.
    const { activeElement } = document
    const sent = fields.current
    return () => {
      const next = sent?.querySelector('[aria-invalid=true]') ?? activeElement
      if (next instanceof HTMLElement) next.focus()
    }
  }, [isSubmitting])
  return (
    <fieldset ref={fields} disabled={isSubmitting} className="contents">
      {children}
    </fieldset>
  )
}

function FormMessage<Values extends FieldValues, Output>({ control }: PartProps<Values, Output>) {
  const { errors } = useFormState({ control })
  const error = errors.root ?? findErrorWithoutPlace(errors)
  return error && <FormError role="alert" errorMessage={error.message || t('common.requestError')} />
}
