import type { FieldValues, Path, UseFormSetError } from 'react-hook-form'
import { toast } from 'sonner'
import { z } from 'zod'
import { t } from '@/i18n'
import { isApiClientError } from '../backend/api'

/** The backend's error answer, with its keys as they were sent. */
const apiErrorBodySchema = z.object({
  error: z.object({
    code: z.string(),
    message: z.string().nullable(),
    fields: z.record(z.string(), z.array(z.string())),
  }),
})

/** The messages for each submitted field; none when the failure is not such an answer. */
export function getBackendFieldErrors(error: unknown): Record<string, string[]> {
  const body = isApiClientError(error) ? apiErrorBodySchema.safeParse(error.response?.data) : undefined
  return body?.data?.error.fields ?? {}
}

/**
 * Puts the backend's first message on each field and the focus on the first of them. When the backend names no
 * field, the fallback text is shown instead: as a toast, or where `showFallback` puts it.
 */
export function applyBackendFieldErrors<Values extends FieldValues>(
  error: unknown,
  setError: UseFormSetError<Values>,
  fallback: string = t('common.requestError'),
  showFallback: (text: string) => void = toast.error,
) {
  const fields = Object.entries(getBackendFieldErrors(error))
  if (fields.length === 0) showFallback(fallback)
  const invalid = fields.flatMap(([name, [message]]) => (message ? [{ name, message }] : []))
  for (const [index, { name, message }] of invalid.entries()) {
    // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- the backend names fields as submitted
    setError(name as Path<Values>, { type: 'backend', message }, { shouldFocus: index === 0 })
  }
}
