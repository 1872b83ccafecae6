import { createContext, use, useState, type ReactNode } from 'react'
import { CITATION_SEPARATOR, type CitedSource } from '@/services/assistant'
import { CitationFallbackChip } from './citation-chip'
import { CitationSpot } from './citation-spot'
import type { NamedSource } from './patient-file-names'
import { useNamedSources } from './use-named-sources'

/** The sources of the answer that is being drawn; its citations hold places in this list. */
const CitedSourcesContext = createContext<readonly NamedSource[]>([])

type CitedSourcesProps = { sources: readonly CitedSource[]; children: ReactNode }

export function CitedSources({ sources, children }: CitedSourcesProps) {
  const [known, setKnown] = useState(sources)
  // A growing answer brings a new list of the same sources with each word: its chips are drawn once.
  const isSame = known.length === sources.length && known.every((source, index) => source === sources[index])
  if (!isSame) setKnown(sources)
  return (
    <CitedSourcesContext value={useNamedSources(isSame ? known : sources)}>{children}</CitedSourcesContext>
  )
}

/** Draws what `citationElementsPlugin` found: `marker` is its `dataCitation`. */
export function InlineCitation({ marker }: { marker: string }) {
  const cited = use(CitedSourcesContext)
  const indices = marker.split(CITATION_SEPARATOR).map(Number)
  const [first, ...more] = indices.flatMap((index) => cited[index] ?? [])
  const isKnown = first !== undefined && more.length + 1 === indices.length
  return (
    // A joiner keeps the citation on the line of the word before it. As text it would be copied.
    <span className="ml-0.5 whitespace-nowrap before:content-['\2060']">
      {isKnown ? (
        <CitationSpot sources={[first, ...more]} />
      ) : (
        <CitationFallbackChip count={indices.length} />
      )}
    </span>
  )
}
