import { useState } from 'react'
import {
  TemplateChangedMeanwhile,
  useUpdateTemplate,
  type TemplateFormValues,
  type TemplateInput,
} from '@/services/note-templates'
import { formValuesToTemplate, templateToFormValues } from './form-values'

/** Saves a stored template. When the same texts were changed elsewhere, the form begins anew with both. */
export function useTemplateChanges(defaultValues: TemplateFormValues, onSaved: () => void) {
  const [opened, setOpened] = useState({
    shown: formValuesToTemplate(defaultValues),
    values: defaultValues,
    round: 0,
  })
  const { mutate: update, isPending } = useUpdateTemplate({ onSuccess: onSaved })

  function showBoth(error: Error) {
    if (!(error instanceof TemplateChangedMeanwhile)) return
    const values = templateToFormValues(error.both)
    setOpened({ shown: error.stored, values, round: opened.round + 1 })
  }

  return {
    opened,
    isSavingChanges: isPending,
    saveChanges: (templateId: number, edited: TemplateInput, leaving: { onSuccess: () => void }) =>
      update({ place: templateId, edit: { shown: opened.shown, edited } }, { ...leaving, onError: showBoth }),
  }
}
