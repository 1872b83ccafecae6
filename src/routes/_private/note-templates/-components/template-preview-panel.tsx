import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Spinner } from '@/components/kit/status/spinner'
import { t } from '@/i18n'
import type { TemplatePreview } from '@/services/note-templates'
import { TemplateEmptyCard } from './template-empty-card'

type TemplatePreviewPanelProps = {
  hasNamedSections: boolean
  isGenerating: boolean
  hasFailed: boolean
  sections: TemplatePreview['sections']
  onGoToStructure: () => void
  /** Without it, asking again is done elsewhere. */
  onRetry?: () => void
  isFullHeight?: boolean
}

/** An invented note, laid out by a template. */
export function TemplatePreviewPanel({
  hasNamedSections,
  isGenerating,
  hasFailed,
  sections,
  onGoToStructure,
  onRetry,
  isFullHeight = false,
}: TemplatePreviewPanelProps) {
  if (!hasNamedSections) {
    return (
      <TemplateEmptyCard
        icon={Icons.Sparkles}
        title={t('noteTemplates.editor.previewEmptyTitle')}
        body={t('noteTemplates.editor.previewEmptyBody')}
        actionLabel={t('noteTemplates.editor.previewEmptyCta')}
        onAction={onGoToStructure}
      />
    )
  }
  return (
    <section
      aria-label={t('noteTemplates.editor.previewTitle')}
      className={cn('flex flex-col rounded-xl border border-base-border', isFullHeight && 'min-h-full')}
    >
      <div className="flex flex-wrap items-center gap-2 border-b border-base-border px-4 py-3">
        <Icons.Sparkles aria-hidden className="size-4 text-brand-foreground-subtle" />
        <h3 className="text-sm font-semibold">{t('noteTemplates.editor.previewTitle')}</h3>
        {!isGenerating && !hasFailed && (
          <span className="ml-auto text-xs text-base-foreground-placeholder">
            {t('noteTemplates.editor.previewReady')}
          </span>
        )}
      </div>
      <div className={cn('grid gap-4 p-4 text-sm', !isFullHeight && 'max-h-[60dvh] overflow-y-auto')}>
        {isGenerating ? (
          <p role="status" className="flex items-center gap-2 text-base-foreground-muted">
            <Spinner />
            {t('noteTemplates.editor.previewGenerating')}
          </p>
        ) : hasFailed ? (
          <div role="alert" className="grid justify-items-start gap-3 text-base-foreground-muted">
            {t('noteTemplates.editor.previewFailed')}
            {onRetry && (
              <Button variant="secondary" size="sm" onClick={onRetry}>
                {t('noteTemplates.editor.previewRetry')}
              </Button>
            )}
          </div>
        ) : (
          sections.map(({ name, content, sortOrder }) => (
            <div key={`${sortOrder} ${name}`} className="grid gap-1">
              <h4 className="text-xs font-semibold tracking-wider text-base-foreground-muted uppercase">
                {name}
              </h4>
              <p className="wrap-anywhere whitespace-pre-wrap">{content}</p>
            </div>
          ))
        )}
      </div>
    </section>
  )
}
