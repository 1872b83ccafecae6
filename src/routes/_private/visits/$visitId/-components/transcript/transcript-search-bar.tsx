import type { KeyboardEvent, Ref } from 'react'
import { cn } from 'tailwind-variants'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Input } from '@/components/kit/forms/input'
import { t } from '@/i18n'
import type { TranscriptSearch } from './use-transcript-search'

type TranscriptSearchBarProps = {
  search: TranscriptSearch
  inputRef: Ref<HTMLInputElement>
  onClose: () => void
}

export function TranscriptSearchBar({ search, inputRef, onClose }: TranscriptSearchBarProps) {
  const { query, isSearching, totalMatches, activeMatch } = search
  const hasMatches = totalMatches > 0
  const current = hasMatches ? activeMatch + 1 : 0

  function handleKey(event: KeyboardEvent) {
    if (event.key !== 'Enter') return
    event.preventDefault()
    if (event.shiftKey) search.goToPrevious()
    else search.goToNext()
  }

  return (
    <div
      role="search"
      className="flex w-full animate-fade-in items-center gap-1 rounded-lg border border-base-border bg-base-background p-1.5 shadow-md sm:w-96"
    >
      <p role="status" className="sr-only">
        {isSearching &&
          (hasMatches
            ? t('visits.fullTranscript.search.matchCount', { current, total: totalMatches })
            : t('visits.fullTranscript.search.noMatches'))}
      </p>
      <Input
        ref={inputRef}
        autoFocus
        size="xs"
        containerClassName="min-w-0 grow"
        aria-label={t('visits.fullTranscript.search.label')}
        aria-invalid={isSearching && !hasMatches}
        placeholder={t('visits.fullTranscript.search.placeholder')}
        value={query}
        onChange={(event) => search.updateQuery(event.target.value)}
        onKeyDown={handleKey}
      />
      {isSearching && (
        <>
          <span
            aria-hidden
            className={cn(
              'px-2 text-sm tabular-nums',
              hasMatches ? 'text-base-foreground-placeholder' : 'text-danger-foreground-subtle',
            )}
          >
            {current}/{totalMatches}
          </span>
          <IconButton
            size="sm"
            icon={<Icons.ChevronUp />}
            aria-label={t('visits.fullTranscript.search.previous')}
            disabled={!hasMatches}
            onClick={search.goToPrevious}
          />
          <IconButton
            size="sm"
            icon={<Icons.ChevronDown />}
            aria-label={t('visits.fullTranscript.search.next')}
            disabled={!hasMatches}
            onClick={search.goToNext}
          />
        </>
      )}
      <IconButton
        size="sm"
        icon={<Icons.X />}
        aria-label={t('visits.fullTranscript.search.close')}
        onClick={onClose}
      />
    </div>
  )
}
