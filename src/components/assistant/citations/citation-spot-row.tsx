import { Icons } from '@/components/kit/foundations/icons'
import { formatDate } from '@/i18n/dates'
import { CitedSourceLink } from './cited-source-link'
import { CuratedBadge } from './curated-badge'
import type { NamedSource } from './patient-file-names'
import { SourceIcon } from './source-icon'
import { getSourceOrigin, getSourceRowTitle } from './source-labels'
import { useIsOpenableSource } from './source-opener'

/** One source of a chip: what it is, where it comes from, and what it says. */
export function CitationSpotRow({ source }: { source: NamedSource }) {
  const isOpenable = useIsOpenableSource(source)
  const group = source.type === 'patient' ? source.group : null
  return (
    <div className="grid justify-items-start gap-1">
      <CitedSourceLink source={source} className="line-clamp-2 text-sm font-medium wrap-anywhere">
        {getSourceRowTitle(source)}
      </CitedSourceLink>
      <p className="flex flex-wrap items-center gap-x-2 gap-y-1 text-xs text-base-foreground-placeholder">
        <span className="inline-flex min-w-0 items-center gap-1">
          <SourceIcon source={source} size="sm" isInline />
          <span className="truncate">{getSourceOrigin(source)}</span>
          {isOpenable && <Icons.ArrowUpRight aria-hidden className="size-3 shrink-0" />}
        </span>
        {group?.date && <span>{formatDate(group.date)}</span>}
        {source.type === 'web' && source.page.curated && <CuratedBadge />}
      </p>
      {group?.passage && (
        <blockquote className="mt-1 border-l-2 border-base-border pl-2 text-xs whitespace-pre-line text-base-foreground-muted">
          {group.passage}
        </blockquote>
      )}
    </div>
  )
}
