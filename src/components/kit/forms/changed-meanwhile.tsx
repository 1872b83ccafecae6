import type { ReactNode } from 'react'
import {
  get,
  useFormState,
  type Control,
  type FieldPath,
  type FieldPathValue,
  type FieldValues,
} from 'react-hook-form'
import { t } from '@/i18n'
import { Button } from '../actions/button'
import { FormError } from './form-error'

type ChangedMeanwhileProps<Values extends FieldValues, Output, Name extends FieldPath<Values>> = {
  control: Control<Values, unknown, Output>
  name: Name
  onChoose: (theirs: FieldPathValue<Values, Name>) => void
  /** The field's own control, so that a day reads as one. */
  children: (theirs: FieldPathValue<Values, Name>) => ReactNode
}

/** Below a field that somebody else has changed, too: what it says now, to be taken in place of what was typed. */
export function ChangedMeanwhile<Values extends FieldValues, Output, Name extends FieldPath<Values>>({
  control,
  name,
  onChoose,
  children,
}: ChangedMeanwhileProps<Values, Output, Name>) {
  const { defaultValues } = useFormState({ control })
  const theirs: FieldPathValue<Values, Name> = get(defaultValues, name)
  return (
    <div className="grid justify-items-start gap-1.5">
      <FormError errorMessage={t('form.changedMeanwhile.text')} />
      <fieldset disabled className="w-full">
        {children(theirs)}
      </fieldset>
      <Button size="sm" variant="secondary" onClick={() => onChoose(theirs)}>
        {t('form.changedMeanwhile.useOther')}
      </Button>
    </div>
  )
}
