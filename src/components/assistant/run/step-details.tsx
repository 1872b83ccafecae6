import type { ReactNode } from 'react'
import { t } from '@/i18n'
import type { TimelineNode } from '@/services/assistant'
import { StepPreview } from './step-preview'

/** Why a step was taken, what it used and what it found. */
export const StepDetails = ({ node: { inputPreview, purpose, resultPreview } }: { node: TimelineNode }) => (
  <dl className="grid gap-3 py-2 pl-6 text-sm">
    {purpose && <Detail term={t('chat.timeline.why')}>{purpose}</Detail>}
    {inputPreview && (
      <Detail term={t('chat.timeline.input')}>
        <StepPreview preview={inputPreview} />
      </Detail>
    )}
    {resultPreview && (
      <Detail term={t('chat.timeline.result')}>
        <StepPreview preview={resultPreview} />
      </Detail>
    )}
  </dl>
)

const Detail = ({ term, children }: { term: string; children: ReactNode }) => (
  <div className="grid min-w-0 gap-1">
    <dt className="text-xs font-medium text-base-foreground-placeholder">{term}</dt>
    <dd className="min-w-0 wrap-anywhere text-base-foreground-muted">{children}</dd>
  </div>
)
