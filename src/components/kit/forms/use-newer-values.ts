import { useEffect, useState } from 'react'
import type { FieldValues, Path, UseFormReturn } from 'react-hook-form'

/**
 * A record that is being edited may be read again meanwhile: fields that nobody has touched take its newer values,
 * so that saving the form doesn't bring back older ones.
 */
export function useNewerValues<Values extends FieldValues, Output>(
  form: UseFormReturn<Values, unknown, Output>,
  values: Values,
) {
  const [taken] = useState(() => new Map(Object.entries(values)))
  useEffect(() => {
    for (const [key, value] of Object.entries(values)) {
      const before = taken.get(key)
      if (value === before) continue
      taken.set(key, value)
      // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- the form has a field for each value
      const name = key as Path<Values>
      if (form.getValues(name) === before) form.setValue(name, value)
    }
  })
}
