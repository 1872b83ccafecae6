import type { MessageSources } from '../messages/sources'
import { isTimelineNode, type Timeline } from '../turn/timeline'
import { citableSources, isNumberOfRecord, type CitableSources } from './citable-sources'
import { scanMarkdownSyntax } from './markdown-syntax'
import { findRefMarkers } from './markers'
import { rewriteCitations } from './rewrite-citations'

/** A text as it can be read without its sources: to be copied, or in a line of the run. */
export const stripCitationMarkers = (text: string, sources: MessageSources | null): string =>
  strip(text, citableSources(sources))

export function stripNarrationMarkers(entries: Timeline, sources: MessageSources | null): Timeline {
  const known = citableSources(sources)
  return entries.map((entry) =>
    isTimelineNode(entry) || !entry.text.includes('[') ? entry : { ...entry, text: strip(entry.text, known) },
  )
}

function strip(text: string, known: CitableSources): string {
  if (!known.isReadingMarkers) return text
  const markers = findRefMarkers(text, scanMarkdownSyntax(text))
  const citations = markers.filter(
    (marker) => known.refTargets.has(marker.key) || !isNumberOfRecord(marker, known),
  )
  return rewriteCitations(text, citations, () => null)
}
