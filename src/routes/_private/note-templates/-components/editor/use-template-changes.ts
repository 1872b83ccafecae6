import { useState } from 'react'
import { isNotFoundError } from '@/config/backend/api'
import {
  TemplateChangedMeanwhile,
  useUpdateTemplate,
  type TemplateFormValues,
  type TemplateInput,
} from '@/services/note-templates'
import { draftToFormValues, formValuesToTemplate, templateToFormValues } from './form-values'

/** What a form begins with. After the first one it says what somebody else has done to the template meanwhile. */
interface OpenedForm {
  shown: TemplateInput
  values: TemplateFormValues
  round: number
  notice?: 'changedMeanwhile' | 'deletedMeanwhile'
}

/**
 * Saves a stored template. When the same texts were changed elsewhere, the form begins anew with both; when the
 * template was deleted, with what was typed, for a template of its own.
 */
export function useTemplateChanges(defaultValues: TemplateFormValues, onSaved: () => void) {
  const [opened, setOpened] = useState<OpenedForm>({
    shown: formValuesToTemplate(defaultValues),
    values: defaultValues,
    round: 0,
  })
  const { mutate: update, isPending } = useUpdateTemplate({ onSuccess: onSaved })
  const beginAnew = (form: Omit<OpenedForm, 'round'>) => setOpened({ ...form, round: opened.round + 1 })

  function showWhatHappened(error: Error, edited: TemplateInput) {
    if (error instanceof TemplateChangedMeanwhile) {
      const values = templateToFormValues(error.both)
      beginAnew({ shown: error.stored, values, notice: 'changedMeanwhile' })
    } else if (isNotFoundError(error)) {
      beginAnew({ shown: edited, values: draftToFormValues(edited), notice: 'deletedMeanwhile' })
    }
  }

  return {
    opened,
    isSavingChanges: isPending,
    saveChanges: (templateId: number, edited: TemplateInput, leaving: { onSuccess: () => void }) =>
      update(
        { place: templateId, edit: { shown: opened.shown, edited } },
        { ...leaving, onError: (error) => showWhatHappened(error, edited) },
      ),
  }
}
