import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'
import { useTemplateExampleQuery, type NoteTemplate } from '@/services/note-templates'
import { TemplatePreviewPanel } from '../template-preview-panel'

const VIEWS = [
  { view: 'structure', icon: <Icons.List />, label: 'noteTemplates.editor.structureTab' },
  { view: 'example', icon: <Icons.FileText />, label: 'noteTemplates.preview.exampleNote' },
] as const

type TemplatePreviewDialogProps = {
  template: NoteTemplate
  /** All system templates, to look through one after the other. */
  templates: readonly NoteTemplate[]
  onSelect: (templateId: number) => void
  onClose: () => void
}

/** What a system template asks for, and how a note looks that it shaped. */
export function TemplatePreviewDialog({
  template,
  templates,
  onSelect,
  onClose,
}: TemplatePreviewDialogProps) {
  const [shown, setShown] = useState<(typeof VIEWS)[number]['view']>('structure')
  return (
    <Dialog.Root open onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Dialog.Content size="medium" {...(template.description ? {} : { 'aria-describedby': undefined })}>
        <Dialog.Header>
          <Dialog.Title>{template.name}</Dialog.Title>
          {template.description && <Dialog.Description>{template.description}</Dialog.Description>}
        </Dialog.Header>
        <div className="flex gap-2">
          {VIEWS.map(({ view, icon, label }) => (
            <Button
              key={view}
              variant="chip"
              size="sm"
              PrefixIcon={icon}
              aria-pressed={view === shown}
              onClick={() => setShown(view)}
            >
              {t(label)}
            </Button>
          ))}
        </div>
        {/* Scrolls with the keyboard, too. */}
        {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex */}
        <div tabIndex={0} className="h-72 overflow-y-auto rounded-sm focus-ring-inset lg:h-96">
          {shown === 'structure' ? (
            <TemplateStructurePreview template={template} />
          ) : (
            <TemplateExamplePreview template={template} />
          )}
        </div>
        {templates.length > 1 && (
          <div
            role="group"
            aria-label={t('noteTemplates.list.headings.system')}
            className="flex flex-wrap gap-2 border-t border-base-border pt-4"
          >
            {templates.map(({ id, name }) => (
              <Button
                key={id}
                variant="chip"
                size="xs"
                aria-pressed={id === template.id}
                aria-current={id === template.id || undefined}
                onClick={() => onSelect(id)}
              >
                {name}
              </Button>
            ))}
          </div>
        )}
      </Dialog.Content>
    </Dialog.Root>
  )
}

const TemplateStructurePreview = ({ template: { sections } }: { template: NoteTemplate }) => (
  <div className="grid gap-3 text-sm">
    <h3 className="font-semibold">
      {t('noteTemplates.preview.sections')} · {sections.length}
    </h3>
    <ol className="grid list-decimal gap-3 pl-6">
      {sections
        .toSorted((a, b) => a.sortOrder - b.sortOrder)
        .map(({ id, name, instructions }) => (
          <li key={id}>
            <span className="font-medium">{name}</span>
            <p className="whitespace-pre-wrap text-base-foreground-muted">
              {instructions || t('noteTemplates.preview.noInstructions')}
            </p>
          </li>
        ))}
    </ol>
  </div>
)

function TemplateExamplePreview({ template }: { template: NoteTemplate }) {
  const { data, isFetching, isError, refetch } = useTemplateExampleQuery(template)
  return (
    <TemplatePreviewPanel
      isFullHeight
      hasNamedSections
      isGenerating={!data && isFetching}
      hasFailed={isError && !isFetching}
      sections={data?.sections ?? []}
      onGoToStructure={() => {}}
      onRetry={() => void refetch()}
    />
  )
}
