/*
 * Finds the citation events of an answer's texts in two passes. The first scans each text and
 * translates marker keys into source keys; the second adds the places of web pages that no marker
 * named.
 */
import type { CitableSources } from './citable-sources'
import { scanMarkdownSyntax } from './markdown-syntax'
import { findRefMarkers, type CitationEvent } from './markers'
import { webCitationEvents, type PlacedText } from './web-positions'

/** The markers of the texts, and the places of the cited pages that no marker of any text names. */
export function findCitations<Text extends PlacedText>(
  texts: readonly Text[],
  { isReadingMarkers, pages, refTargets }: CitableSources,
): (Text & { events: CitationEvent[] })[] {
  const scanned = texts.map((text) => {
    const syntax = scanMarkdownSyntax(text.text)
    const markers = isReadingMarkers ? findRefMarkers(text.text, syntax) : []
    return {
      text,
      syntax,
      markers: markers.map((marker) => ({ ...marker, key: refTargets.get(marker.key) ?? marker.key })),
    }
  })
  // Needs the markers of all texts first: a page named in the second text gets no placed events in
  // the first either. Translated keys are page addresses, so they compare with `url`.
  const named = new Set(scanned.flatMap(({ markers }) => markers.map(({ key }) => key)))
  const unnamedPages = pages.filter(({ url }) => !named.has(url))
  return scanned.map(({ text, syntax, markers }) => ({
    ...text,
    events: [...markers, ...webCitationEvents(text, syntax, markers, unnamedPages)],
  }))
}
