import { useId, type ReactNode } from 'react'
import { FormError } from '@/components/kit/forms/form-error'
import { Label } from '@/components/kit/forms/label'

interface FieldControl {
  id: string
  'aria-invalid': boolean
  'aria-describedby'?: string
}

type FormFieldProps = {
  label: ReactNode
  isRequired?: boolean
  errorMessage?: string
  /** In place of the error line, for a field that explains itself. */
  explanation?: ReactNode
  /** Draws the control with what ties it to its label and to what is said below it. */
  children: (control: FieldControl) => ReactNode
}

export function FormField({ label, isRequired, errorMessage, explanation, children }: FormFieldProps) {
  const id = useId()
  const noteId = `${id}-note`
  return (
    <div className="flex flex-col">
      <Label htmlFor={id} isRequired={isRequired} className="mb-1.5">
        {label}
      </Label>
      {children({
        id,
        'aria-invalid': Boolean(errorMessage),
        'aria-describedby': errorMessage || explanation ? noteId : undefined,
      })}
      {/* Keeps its room: a line that appears when a field is left would move the link that is being clicked. */}
      <div id={noteId} className="mt-1 min-h-5">
        {explanation ?? <FormError errorMessage={errorMessage} />}
      </div>
    </div>
  )
}
