import type { z } from 'zod'
import { Button } from '@/components/kit/actions/button'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { useNewerValues } from '@/components/kit/forms/use-newer-values'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { Dialog } from '@/components/kit/overlays/dialog'
import { isNotFoundError } from '@/config/backend/api'
import { applyBackendFieldErrors } from '@/config/forms/form-errors'
import { t } from '@/i18n'
import { HISTORY_FORMS, useAddHistoryEntry, useUpdateHistoryEntry } from '@/services/patients'
import { HistoryFieldControl } from './history-field-control'
import type { HistoryEntry, HistoryKind } from './history-kinds'
import { historyValuesOf, type HistoryValues } from './history-values'

type HistoryFormDialogProps = {
  kind: HistoryKind
  patientId: number
  /** Without one, an entry is added. */
  entry?: HistoryEntry
  isOpen: boolean
  onClose: () => void
}

export function HistoryFormDialog({ kind, patientId, entry, isOpen, onClose }: HistoryFormDialogProps) {
  const add = useAddHistoryEntry()
  const update = useUpdateHistoryEntry()
  const isPending = add.isPending || update.isPending
  const save = async (edited: HistoryValues, shown: HistoryValues) => {
    const place = { patientId, list: kind.list }
    if (entry) await update.mutateAsync({ place: { ...place, entryId: entry.id }, edit: { shown, edited } })
    else await add.mutateAsync({ ...place, data: edited })
    onClose()
  }
  return (
    <Dialog.Root open={isOpen} onOpenChange={(open) => !open && onClose()}>
      <Dialog.Content isDismissible={!isPending} aria-describedby={undefined}>
        <Dialog.Header>
          <Dialog.Title>
            {t(`patients.preEncounter.modals.${kind.name}.${entry ? 'editTitle' : 'addTitle'}`)}
          </Dialog.Title>
        </Dialog.Header>
        <HistoryForm
          kind={kind}
          values={historyValuesOf(kind, entry)}
          save={save}
          isSaving={isPending}
          goneText={t(entry ? 'patients.preEncounter.deletedMeanwhile' : 'patients.gone.title')}
          onClose={onClose}
        />
      </Dialog.Content>
    </Dialog.Root>
  )
}

type HistoryFormProps = {
  kind: HistoryKind
  values: HistoryValues
  save: (edited: HistoryValues, shown: HistoryValues) => Promise<void>
  isSaving: boolean
  /** Said when somebody has deleted what was to be changed: the entry, or for a new one its patient. */
  goneText: string
  onClose: () => void
}

function HistoryForm({ kind, values, save, isSaving, goneText, onClose }: HistoryFormProps) {
  const schema: z.ZodType<HistoryValues, HistoryValues> = HISTORY_FORMS[kind.list]
  const form = useSchemaForm({ schema, defaultValues: values })
  useNewerValues(form, values)
  return (
    <Form
      form={form}
      onSubmit={(edited, shown) =>
        save(edited, shown).catch((error: unknown) =>
          applyBackendFieldErrors(error, form, isNotFoundError(error) ? goneText : undefined),
        )
      }
      footer={
        <Dialog.Footer>
          <Button variant="secondary" disabled={isSaving} onClick={onClose}>
            {t('buttons.cancel')}
          </Button>
          <Button type="submit" isLoading={isSaving}>
            {t('buttons.save')}
          </Button>
        </Dialog.Footer>
      }
    >
      {kind.fields.map(({ name, label, input }) => (
        <FormField
          key={name}
          control={form.control}
          name={name}
          label={t(label)}
          isRequired={input !== 'notes'}
        >
          {(field) => <HistoryFieldControl input={input} field={field} />}
        </FormField>
      ))}
    </Form>
  )
}
