import { zodResolver } from '@hookform/resolvers/zod'
import { useForm, type DefaultValues, type FieldValues, type UseFormProps } from 'react-hook-form'
import type { z } from 'zod'
import { useOpenForm } from './open-forms'

type SchemaFormProps<Values extends FieldValues, Output> = Pick<UseFormProps<Values>, 'mode'> & {
  schema: z.ZodType<Output, Values>
  /** One for every field: a forgotten one does not compile. */
  defaultValues: { [Name in keyof Required<Values>]: Values[Name] }
}

/** A form whose values a schema checks, when it is sent unless `mode` says earlier. */
export function useSchemaForm<Values extends FieldValues, Output>({
  schema,
  defaultValues,
  mode,
}: SchemaFormProps<Values, Output>) {
  const form = useForm<Values, unknown, Output>({
    resolver: zodResolver(schema),
    // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- whole values are also partial ones
    defaultValues: defaultValues as DefaultValues<Values>,
    mode,
  })
  useOpenForm(form)
  return form
}
