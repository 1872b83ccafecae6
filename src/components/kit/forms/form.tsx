import { useState, type ReactNode } from 'react'
import { useFormState, type Control, type FieldValues, type UseFormReturn } from 'react-hook-form'
import { cn } from 'tailwind-variants'
import { t } from '@/i18n'
import { FormError } from './form-error'
import { FormFrame } from './form-frame'
import { findErrorWithoutPlace } from './error-without-place'

type FormProps<Values extends FieldValues, Output> = {
  form: UseFormReturn<Values, unknown, Output>
  /**
   * Called with what the schema made of the values, and with those that the fields showed before they were changed. Until
   * its promise is settled, the fields take nothing.
   */
  onSubmit: (values: Output, shown: Values) => Promise<unknown>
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
  const [isSending, setSending] = useState(false)
  async function send(values: Output, shown: Values) {
    setSending(true)
    try {
      await onSubmit(values, shown)
    } finally {
      setSending(false)
    }
  }
  return (
    <FormFrame
      className={cn('flex flex-col gap-4', className)}
      isSending={isSending}
      onSubmit={(event) => {
        // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- `useSchemaForm` asks for all of them
        const shown = form.formState.defaultValues as Values
        void form.handleSubmit((values) => send(values, shown))(event)
      }}
      footer={
        <>
          <FormMessage control={form.control} />
          {footer}
        </>
      }
    >
      {children}
    </FormFrame>
  )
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
