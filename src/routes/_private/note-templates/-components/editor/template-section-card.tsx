import type { Control } from 'react-hook-form'
import { IconButton } from '@/components/kit/actions/icon-button'
import { FormField } from '@/components/kit/forms/form-field'
import { Input } from '@/components/kit/forms/input'
import { Icons } from '@/components/kit/foundations/icons'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { TextArea } from '@/components/kit/text/text-area'
import { t } from '@/i18n'
import type { TemplateFormValues } from '@/services/note-templates'

type TemplateSectionCardProps = {
  control: Control<TemplateFormValues>
  index: number
  isReadOnly: boolean
  /** The section was opened to be given a name, which takes the focus. */
  isNameMissing: boolean
  onDelete: () => void
}

/** One section at a time. */
export const TemplateSectionCard = ({
  control,
  index,
  isReadOnly,
  isNameMissing,
  onDelete,
}: TemplateSectionCardProps) => (
  <div className="grid content-start gap-4 rounded-xl border border-base-border p-4">
    <div className="flex items-center justify-between">
      <h2 className="text-sm font-semibold text-base-foreground-muted">
        {t('noteTemplates.editor.sectionLabel', { number: index + 1 })}
      </h2>
      {!isReadOnly && (
        <Tooltip.Root>
          <Tooltip.Trigger asChild>
            <IconButton
              size="sm"
              icon={<Icons.Trash2 />}
              aria-label={t('noteTemplates.editor.deleteSection')}
              onClick={onDelete}
            />
          </Tooltip.Trigger>
          <Tooltip.Content>{t('noteTemplates.editor.deleteSection')}</Tooltip.Content>
        </Tooltip.Root>
      )}
    </div>
    <FormField
      control={control}
      name={`sections.${index}.name`}
      label={t('noteTemplates.fields.sectionName')}
      isRequired={!isReadOnly}
    >
      {(field) => (
        <Input
          {...field}
          size="sm"
          readOnly={isReadOnly}
          autoFocus={isNameMissing && !isReadOnly}
          placeholder={t('noteTemplates.placeholders.sectionName')}
        />
      )}
    </FormField>
    <FormField
      control={control}
      name={`sections.${index}.instructions`}
      label={`${t('noteTemplates.fields.instructions')} ${t('form.optional')}`}
      help={t('noteTemplates.editor.instructionsHelper')}
    >
      {(field) => (
        <TextArea
          {...field}
          value={field.value ?? ''}
          rows={8}
          readOnly={isReadOnly}
          className={isReadOnly ? 'bg-disable-background' : 'resize-y'}
          placeholder={t('noteTemplates.placeholders.instructions')}
        />
      )}
    </FormField>
  </div>
)
