import type { FieldValues, Path, UseFormReturn } from 'react-hook-form'
import { toast } from 'sonner'
import { z } from 'zod'
import { t } from '@/i18n'
import { CHANGED_MEANWHILE } from '@/utils/changed-meanwhile'
import { isApiClientError } from '../backend/api'
import { camelCaseKey } from '../backend/key-case'
import { FieldsChangedMeanwhile } from './edits'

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

/** The parts of `useForm` that mark a field. */
type Form<Values extends FieldValues> = Pick<
  UseFormReturn<Values>,
  'setError' | 'clearErrors' | 'getFieldState' | 'getValues' | 'setValue' | 'resetField'
>

/** The person sees both. What stands in the field at the next save was chosen. */
function showChangedMeanwhile<Values extends FieldValues>(stored: object, form: Form<Values>) {
  for (const [index, [key, theirs]] of Object.entries(stored).entries()) {
    // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- the form sent this field
    const name = key as Path<Values>
    const mine = form.getValues(name)
    form.resetField(name, { defaultValue: theirs })
    form.setValue(name, mine, { shouldDirty: true })
    form.setError(name, { type: CHANGED_MEANWHILE }, { shouldFocus: index === 0 })
  }
}

/**
 * Puts the backend's first message on each field and the focus on the first of them. When the backend names no
 * field, or one that this form doesn't show, the fallback text appears: as a toast, or where `showFallback` puts
 * it.
 */
export function applyBackendFieldErrors<Values extends FieldValues>(
  error: unknown,
  form: Form<Values>,
  fallback: string = t('common.requestError'),
  showFallback: (text: string) => void = toast.error,
) {
  if (error instanceof FieldsChangedMeanwhile) {
    showChangedMeanwhile(error.stored, form)
    return
  }
  const fields = Object.entries(getBackendFieldErrors(error))
  let hasFocus = false
  let isEachShown = fields.length > 0
  for (const [wireName, [message]] of fields) {
    if (!message) continue
    const name = fieldName<Values>(wireName)
    form.setError(name, { type: 'backend', message }, { shouldFocus: !hasFocus })
    // Only a field that stands on the page brings its element along.
    if (form.getFieldState(name).error?.ref) hasFocus = true
    else {
      form.clearErrors(name)
      isEachShown = false
    }
  }
  if (!isEachShown) showFallback(fallback)
}

/** "sections.0.sort_order" names the field "sections.0.sortOrder". */
const fieldName = <Values extends FieldValues>(wireName: string) =>
  // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- whether the form has it shows afterwards
  wireName.split('.').map(camelCaseKey).join('.') as Path<Values>
