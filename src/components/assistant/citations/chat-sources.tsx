import { useId, useState } from 'react'
import { tv } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { NamedSource } from './patient-file-names'
import { SourceIconStack } from './source-icon'
import { getSourceLabel } from './source-labels'
import { SourceList } from './source-row'

export interface ChatSourcesProps {
  cited: readonly NamedSource[]
  /** Parts of the record that were read, but not cited. */
  consultedRecord: readonly NamedSource[]
  /** Web pages that were read, but not cited. */
  consultedPages: readonly NamedSource[]
}

const panelVariants = tv({
  slots: {
    root: 'ph-no-capture max-w-full min-w-0 justify-self-start border border-base-border',
    preview: 'min-w-0 flex-1 truncate text-left text-base-foreground-placeholder',
    chevron: 'ml-auto size-4 shrink-0 text-base-foreground-placeholder transition-transform',
  },
  variants: {
    isOpen: {
      true: { root: 'w-full rounded-xl', chevron: 'rotate-180' },
      false: { root: 'w-fit rounded-[1.25rem]' },
    },
  },
})

/** Below an answer: all that it relies on, on one line until somebody wants to know. */
export function ChatSources({ cited, consultedRecord, consultedPages }: ChatSourcesProps) {
  const [isOpen, setOpen] = useState(false)
  const bodyId = useId()
  const styles = panelVariants({ isOpen })
  const all = [...cited, ...consultedRecord, ...consultedPages]
  if (all.length === 0) return null
  const { summary, previewed } = summarize({ cited, consultedRecord, consultedPages })
  return (
    <div data-slot="chat-sources" className={styles.root()}>
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={isOpen ? bodyId : undefined}
        className="flex min-h-10 w-full items-center gap-2 rounded-[inherit] px-3 py-1.5 text-sm focus-ring hover:bg-base-background-hover"
        onClick={() => setOpen(!isOpen)}
      >
        <SourceIconStack sources={all} />
        <span className="shrink-0 font-medium">{summary}</span>
        {!isOpen && <span className={styles.preview()}>{previewed.map(getSourceLabel).join(', ')}</span>}
        <Icons.ChevronDown aria-hidden className={styles.chevron()} />
      </button>
      {isOpen && (
        <div id={bodyId} className="grid gap-4 px-4 pt-2 pb-4">
          {cited.length > 0 && <SourceList sources={cited} />}
          <SourceSection title={t('chat.citations.consulted')} sources={consultedRecord} />
          <SourceSection
            title={all.length > consultedPages.length ? t('chat.citations.notCited') : null}
            sources={consultedPages}
          />
        </div>
      )}
    </div>
  )
}

/** The first list that holds something speaks for all. */
function summarize({ cited, consultedRecord, consultedPages }: ChatSourcesProps) {
  if (cited.length > 0) return { summary: t('chat.sources', { count: cited.length }), previewed: cited }
  if (consultedRecord.length > 0) {
    const count = consultedRecord.length
    return { summary: t('chat.citations.consultedCount', { count }), previewed: consultedRecord }
  }
  const count = consultedPages.length
  return { summary: t('chat.webSources.consulted', { count }), previewed: consultedPages }
}

type SourceSectionProps = { title: string | null; sources: readonly NamedSource[] }

const SourceSection = ({ title, sources }: SourceSectionProps) =>
  sources.length > 0 && (
    <section className="grid gap-2">
      {title && <h4 className="text-xs font-medium text-base-foreground-placeholder">{title}</h4>}
      <SourceList sources={sources} />
    </section>
  )
