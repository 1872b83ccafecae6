import { t } from '@/i18n'
import { decodeText } from '@/utils/files/decode-text'
import { piecesOf } from '@/utils/texts/text-pieces'
import type { RendererProps } from './renderer-props'
import { useReading, type ReadContent } from './use-reading'

const TEXT_PREVIEW_MAX_CHARS = 200_000
const TEXT_PREVIEW_COMPACT_CHARS = 3_000
const MAX_BYTES_OF_CHARACTER = 3

/** No more of a long text than it takes to know that something was left out. */
const readText: ReadContent<string> = async (blob) => {
  const beginning = blob.slice(0, (TEXT_PREVIEW_MAX_CHARS + 1) * MAX_BYTES_OF_CHARACTER)
  // Printers and old programs end lines and pages with signs that browsers leave out.
  return decodeText(new Uint8Array(await beginning.arrayBuffer())).replaceAll(/\r\n?|[\f\v\u0085]/g, '\n')
}

export function TextPage({ blob, isCompact, width, loading, fallback }: RendererProps) {
  const reading = useReading(blob, isCompact, readText)
  if (reading.status === 'working') return loading
  if (reading.status === 'failed') return fallback
  const text = reading.content
  const isCut = !isCompact && text.length > TEXT_PREVIEW_MAX_CHARS
  return (
    <div className="mx-auto grid gap-3" style={{ maxWidth: width }}>
      <p className="min-h-40 rounded-sm bg-white-100 p-8 text-sm wrap-anywhere whitespace-pre-wrap text-[black] shadow-md">
        {piecesOf(text.slice(0, isCompact ? TEXT_PREVIEW_COMPACT_CHARS : TEXT_PREVIEW_MAX_CHARS))}
      </p>
      {isCut && (
        <p className="text-center text-xs text-base-foreground-muted">
          {t('fileViewer.textCut', { count: TEXT_PREVIEW_MAX_CHARS.toLocaleString() })}
        </p>
      )}
    </div>
  )
}
