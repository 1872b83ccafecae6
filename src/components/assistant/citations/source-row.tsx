/*
 * Lists the sources of an answer, one row for each, in the order given. A row joins the icon, the
 * title as a link, an arrow when the source can be opened, and for web pages the site and a badge.
 * Whether there is an arrow comes from the opener's context, so the same source may have one for
 * one patient and none for another.
 */
import { Icons } from '@/components/kit/foundations/icons'
import { sourceKey } from '@/services/assistant'
import { CitedSourceLink } from './cited-source-link'
import { CuratedBadge } from './curated-badge'
import type { NamedSource } from './patient-file-names'
import { SourceIcon } from './source-icon'
import { getSiteName, getSourceTitle } from './source-labels'
import { useIsOpenableSource } from './source-opener'

export const SourceList = ({ sources }: { sources: readonly NamedSource[] }) => (
  <ol className="grid gap-2">
    {sources.map((source) => (
      <li key={sourceKey(source)}>
        <SourceRow source={source} />
      </li>
    ))}
  </ol>
)

/** One source on a line of the sources below an answer. */
function SourceRow({ source }: { source: NamedSource }) {
  const isOpenable = useIsOpenableSource(source)
  // Null for other sources, which drops the site and the badge. The site also stays away from a
  // page without a title, since the link already shows the site then.
  const page = source.type === 'web' ? source.page : null
  return (
    <div className="flex min-w-0 items-start gap-2 text-sm">
      <span className="flex h-5 items-center">
        <SourceIcon source={source} />
      </span>
      <span className="flex min-w-0 flex-wrap items-center gap-x-2 gap-y-0.5">
        <CitedSourceLink source={source} className="min-w-0 wrap-anywhere">
          {getSourceTitle(source)}
        </CitedSourceLink>
        {isOpenable && (
          <Icons.ArrowUpRight aria-hidden className="size-3 shrink-0 text-base-foreground-placeholder" />
        )}
        {page?.title && <span className="text-xs text-base-foreground-placeholder">{getSiteName(page)}</span>}
        {page?.curated && <CuratedBadge />}
      </span>
    </div>
  )
}
