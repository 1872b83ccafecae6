import type { MessageSources } from '../messages/sources'
import { isTimelineNode, type Timeline } from '../turn/timeline'
import { citableSources, isNumberOfRecord, type CitableSources } from './citable-sources'
import { scanMarkdownSyntax } from './markdown-syntax'
import { findRefMarkers } from './markers'
import { replaceCitations } from './replace-citations'

/** Stands where a marker was. No text holds it: it is no character. */
const GONE = '\u{FDEB}'

/** What ends the words before it. Stars, tildes and quotation marks do so only if no word begins behind them. */
const END_OF_WORDS = String.raw`$|[.,;:!?\p{Pe}]|[*_~"'\p{Pi}\p{Pf}]+(?![*_~\p{L}\p{N}])`

/** What becomes of the blanks around it. */
const WITHOUT_MARKER: readonly [RegExp, string][] = [
  // "(see [a1b2c3], [d4e5f6])" lists them.
  [new RegExp(`(?:${GONE}[ \\t]*[,;][ \\t]*)+(?=${GONE}(?:${END_OF_WORDS}))`, 'gmu'), ''],
  // Nothing else was bold.
  [/(?<=^|\s)([*_~]+)\u{FDEB}\1(?=$|[\s\p{P}])/gmu, GONE],
  // At the start of a line, behind bullets, numbers, quote marks and heading signs.
  [/(^[ \t]*(?:(?:[-*+>#]|\d{1,9}[.)])[ \t]*)*)\u{FDEB}[ \t]*/gmu, '$1'],
  // Behind the signs that begin bold, struck or quoted words.
  [/(?<=(?:^|\s)[*_~"'\p{Pi}\p{Ps}]+)\u{FDEB}[ \t]*/gmu, ''],
  [new RegExp(`[ \\t]*${GONE}(?=\\s|${END_OF_WORDS})`, 'gu'), ''],
  // "5[a1b2c3]20" is no 520.
  [/(?<=[\p{L}\p{N}][*_~]*)\u{FDEB}(?=[*_~]*[\p{L}\p{N}])/gu, ' '],
  [/\u{FDEB}/gu, ''],
]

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
  return WITHOUT_MARKER.reduce(
    (text, [place, blanks]) => text.replace(place, blanks),
    replaceCitations(text, citations, () => GONE),
  )
}
