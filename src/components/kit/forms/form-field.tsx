import { useId, type AriaAttributes, type ReactNode } from 'react'
import {
  useController,
  type Control,
  type ControllerRenderProps,
  type FieldPath,
  type FieldValues,
} from 'react-hook-form'
import { cn } from 'tailwind-variants'
import { CHANGED_MEANWHILE } from '@/utils/changed-meanwhile'
import { ChangedMeanwhile } from './changed-meanwhile'
import { FormError } from './form-error'
import { Label } from './label'

/** Spread it on the control: its value, and what ties it to its label and to what is said below it. */
type FieldControl<Values extends FieldValues, Name extends FieldPath<Values>> = Omit<
  ControllerRenderProps<Values, Name>,
  'disabled'
> &
  Pick<AriaAttributes, 'aria-labelledby' | 'aria-describedby' | 'aria-required'> & {
    id: string
    'aria-invalid': boolean
  }

type FormFieldProps<Values extends FieldValues, Output, Name extends FieldPath<Values>> = {
  control: Control<Values, unknown, Output>
  name: Name
  label: ReactNode
  isLabelHidden?: boolean
  isRequired?: boolean
  /** Stands below the control as long as there is no error. */
  help?: ReactNode
  /** Stands there in place of the error, for a field that explains itself. */
  explanation?: ReactNode
  /** For forms that check a field when it is left: what is being clicked must not move away. */
  hasRoomForError?: boolean
  className?: string
  children: (field: FieldControl<Values, Name>) => ReactNode
}

/** A field of a form: label, control, help and error. */
export function FormField<Values extends FieldValues, Output, Name extends FieldPath<Values>>({
  control,
  name,
  label,
  isLabelHidden = false,
  isRequired = false,
  help,
  explanation,
  hasRoomForError = false,
  className,
  children,
}: FormFieldProps<Values, Output, Name>) {
  const id = useId()
  const { field, fieldState } = useController({ control, name })
  const { disabled: _disabled, ...bound } = field
  const error = fieldState.error?.message
  const controlProps = {
    ...bound,
    id,
    'aria-labelledby': `${id}-label`,
    'aria-required': isRequired || undefined,
    'aria-invalid': fieldState.invalid,
  }
  const note =
    fieldState.error?.type === CHANGED_MEANWHILE ? (
      <ChangedMeanwhile control={control} name={name} onChoose={field.onChange}>
        {(theirs) =>
          children({
            ...controlProps,
            value: theirs,
            id: `${id}-theirs`,
            'aria-invalid': false,
            ref: () => {},
          })
        }
      </ChangedMeanwhile>
    ) : (
      (explanation ?? (error ? <FormError errorMessage={error} /> : help))
    )
  return (
    <div data-slot="form-field" className={cn('grid min-w-0 content-start gap-1.5', className)}>
      <Label
        id={`${id}-label`}
        htmlFor={id}
        isRequired={isRequired}
        className={cn(isLabelHidden && 'sr-only')}
      >
        {label}
      </Label>
      {children({ ...controlProps, 'aria-describedby': note ? `${id}-note` : undefined })}
      {(note || hasRoomForError) && (
        <div
          id={`${id}-note`}
          className={cn('text-sm text-base-foreground-muted', hasRoomForError && 'min-h-5')}
        >
          {note}
        </div>
      )}
    </div>
  )
}
