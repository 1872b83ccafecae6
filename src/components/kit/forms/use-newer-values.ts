import { useEffect } from 'react'
import type { FieldValues, Path, UseFormReturn } from 'react-hook-form'

/** A record that is being edited may be read again meanwhile: fields that nobody has touched show its newer values. */
export function useNewerValues<Values extends FieldValues, Output>(
  form: UseFormReturn<Values, unknown, Output>,
  values: Values,
) {
  useEffect(() => {
    const shown = new Map(Object.entries(form.formState.defaultValues ?? {}))
    for (const [key, value] of Object.entries(values)) {
      // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- the form has a field for each value
      const name = key as Path<Values>
      const isUntouched = form.getValues(name) === shown.get(key)
      if (value !== shown.get(key) && isUntouched) form.resetField(name, { defaultValue: value })
    }
  })
}
