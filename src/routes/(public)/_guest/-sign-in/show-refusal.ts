import type { FieldValues, Path, UseFormSetError } from 'react-hook-form'
import { getBackendFieldErrors } from '@/config/forms/form-errors'

type RefusedForm<Values extends FieldValues> = {
  setError: UseFormSetError<Values>
  /** Where the message for a submitted field can be read, by the name under which the field was sent. */
  shownAt: Partial<Record<string, Path<Values>>>
  /** For messages without a place of their own, and for a refusal that names no field. */
  showText: (text: string) => void
  fallback: string
}

/** Says why the account service refused a form, leaving no message without a place. */
export function showRefusal<Values extends FieldValues>(
  error: unknown,
  { setError, shownAt, showText, fallback }: RefusedForm<Values>,
) {
  const messages = Object.entries(getBackendFieldErrors(error)).flatMap(([sentAs, [message]]) =>
    message ? [{ field: shownAt[sentAs], message }] : [],
  )
  let isFirst = true
  for (const { field, message } of messages) {
    if (!field) continue
    setError(field, { type: 'backend', message }, { shouldFocus: isFirst })
    isFirst = false
  }
  const homeless = messages.find(({ field }) => !field)
  if (homeless || messages.length === 0) showText(homeless?.message ?? fallback)
}
