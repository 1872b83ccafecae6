import type { KeyboardEvent } from 'react'
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { NOTE_TEMPLATE_MAX_SECTIONS, type TemplateFormValues } from '@/services/note-templates'
import { useRowDrag } from './use-row-drag'

type TemplateSectionOutlineProps = {
  sections: TemplateFormValues['sections']
  focusedIndex: number
  isReadOnly: boolean
  onFocus: (index: number) => void
  onMove: (from: number, to: number) => void
  onAdd: () => void
}

/** Sections change places by dragging, or with Alt and the arrow keys. */
export function TemplateSectionOutline({
  sections,
  focusedIndex,
  isReadOnly,
  onFocus,
  onMove,
  onAdd,
}: TemplateSectionOutlineProps) {
  const { dragged, target, dragEvents } = useRowDrag(onMove)

  function moveByKey(event: KeyboardEvent<HTMLButtonElement>, index: number) {
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key]
    if (isReadOnly || !event.altKey || !step || !sections[index + step]) return
    event.preventDefault()
    onMove(index, index + step)
    // The focus stays on the section, which now stands in the next row.
    const row = event.currentTarget.closest('li')
    const next = step < 0 ? row?.previousElementSibling : row?.nextElementSibling
    next?.querySelector('button')?.focus()
  }

  return (
    <section
      aria-label={t('noteTemplates.form.sections')}
      className="grid content-start gap-2 rounded-xl border border-base-border p-3"
    >
      <h2 className="px-1 text-sm font-semibold">{t('noteTemplates.form.sections')}</h2>
      <ol className="grid grid-cols-[minmax(0,1fr)] gap-1">
        {sections.map((section, index) => (
          <li
            // Rows have nothing of their own to keep when sections change places.
            // oxlint-disable-next-line react/no-array-index-key
            key={index}
            draggable={!isReadOnly}
            className={cn(
              'border-t-2 border-transparent',
              index === dragged && 'opacity-50',
              index === target && target !== dragged && 'border-brand-background',
            )}
            {...dragEvents(index)}
          >
            <button
              type="button"
              aria-current={index === focusedIndex || undefined}
              aria-keyshortcuts={isReadOnly ? undefined : 'Alt+ArrowUp Alt+ArrowDown'}
              className="flex w-full items-center gap-2 rounded-md px-2 py-1.5 text-left focus-ring hover:bg-base-background-hover aria-[current]:bg-brand-background-subtle"
              onClick={() => onFocus(index)}
              onKeyDown={(event) => moveByKey(event, index)}
            >
              {!isReadOnly && (
                <Icons.GripVertical
                  aria-hidden
                  className="size-4 shrink-0 cursor-grab text-base-foreground-placeholder"
                />
              )}
              <SectionSummary section={section} number={index + 1} isFocused={index === focusedIndex} />
            </button>
          </li>
        ))}
      </ol>
      {!isReadOnly && (
        <Button
          variant="secondary"
          size="sm"
          PrefixIcon={<Icons.Plus />}
          disabled={sections.length >= NOTE_TEMPLATE_MAX_SECTIONS}
          onClick={onAdd}
        >
          {t('noteTemplates.form.addSection')}
        </Button>
      )}
    </section>
  )
}

type SectionSummaryProps = {
  section: TemplateFormValues['sections'][number]
  number: number
  isFocused: boolean
}

/** A name that is missing is no fault yet while it is being written. */
function SectionSummary({ section: { name, instructions }, number, isFocused }: SectionSummaryProps) {
  return (
    <span className="grid min-w-0">
      <span className="truncate text-sm font-medium">
        {name.trim() || t('noteTemplates.editor.untitledSection', { number })}
      </span>
      {name.trim() || isFocused ? (
        <span className="truncate text-xs text-base-foreground-muted">
          {instructions?.trim() || t('noteTemplates.editor.noInstructions')}
        </span>
      ) : (
        <span className="truncate text-xs text-danger-foreground-subtle">
          {t('form.errors.required', { field: t('noteTemplates.fields.sectionName') })}
        </span>
      )}
    </span>
  )
}
