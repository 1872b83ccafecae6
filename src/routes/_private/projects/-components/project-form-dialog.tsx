import { Button } from '@/components/kit/actions/button'
import { Form } from '@/components/kit/forms/form'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { useNewerValues } from '@/components/kit/forms/use-newer-values'
import { useSchemaForm } from '@/components/kit/forms/use-schema-form'
import { Dialog } from '@/components/kit/overlays/dialog'
import { TextArea } from '@/components/kit/text/text-area'
import { applyBackendFieldErrors } from '@/config/forms/form-errors'
import { NAME_MAX_LENGTH } from '@/config/forms/form-fields'
import { useGoOnFromHere } from '@/hooks/use-go-on-from-here'
import { t } from '@/i18n'
import {
  PROJECT_DESCRIPTION_MAX,
  projectFormSchema,
  useCreateProject,
  useUpdateProject,
  type Project,
  type ProjectInput,
} from '@/services/projects'

type ProjectFormDialogProps = {
  open: boolean
  onClose: () => void
  /** Without one, a project is created, and opened. */
  project?: Project
}

export function ProjectFormDialog({ open, onClose, project }: ProjectFormDialogProps) {
  const fromHere = useGoOnFromHere()
  const create = useCreateProject()
  const update = useUpdateProject()
  const isSaving = create.isPending || update.isPending

  async function save(edited: ProjectInput, shown: ProjectInput) {
    const goOn = fromHere()
    if (project) await update.mutateAsync({ place: project.id, edit: { shown, edited } })
    else {
      const { id } = await create.mutateAsync(edited)
      void goOn({ to: '/projects/$projectId', params: { projectId: id } })
    }
    onClose()
  }

  return (
    <Dialog.Root open={open} onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Dialog.Content isDismissible={!isSaving} aria-describedby={undefined}>
        <Dialog.Header>
          <Dialog.Title>{t(project ? 'projects.edit.title' : 'projects.create.title')}</Dialog.Title>
        </Dialog.Header>
        <ProjectForm project={project} save={save} isSaving={isSaving} onClose={onClose} />
      </Dialog.Content>
    </Dialog.Root>
  )
}

type ProjectFormProps = {
  project?: Project
  save: (edited: ProjectInput, shown: ProjectInput) => Promise<void>
  isSaving: boolean
  onClose: () => void
}

function ProjectForm({ project, save, isSaving, onClose }: ProjectFormProps) {
  const values = { name: project?.name ?? '', description: project?.description ?? null }
  const form = useSchemaForm({ schema: projectFormSchema, defaultValues: values })
  useNewerValues(form, values)
  const submitText = project
    ? t(isSaving ? 'projects.edit.submitting' : 'projects.edit.submit')
    : t(isSaving ? 'projects.create.submitting' : 'projects.create.submit')
  return (
    <Form
      form={form}
      onSubmit={(edited, shown) =>
        save(edited, shown).catch((error: unknown) => applyBackendFieldErrors(error, form))
      }
      footer={
        <Dialog.Footer>
          <Button variant="secondary" disabled={isSaving} onClick={onClose}>
            {t('buttons.cancel')}
          </Button>
          <Button type="submit" isLoading={isSaving}>
            {submitText}
          </Button>
        </Dialog.Footer>
      }
    >
      <FormField control={form.control} name="name" label={t('projects.create.name')} isRequired>
        {(field) => <Input {...field} maxLength={NAME_MAX_LENGTH} />}
      </FormField>
      <FormField
        control={form.control}
        name="description"
        label={`${t('projects.create.description')} ${t('form.optional')}`}
      >
        {(field) => (
          <TextArea
            {...field}
            value={field.value ?? ''}
            rows={2}
            className="min-h-0 resize-y"
            maxLength={PROJECT_DESCRIPTION_MAX}
            placeholder={t('projects.create.descriptionPlaceholder')}
          />
        )}
      </FormField>
    </Form>
  )
}
