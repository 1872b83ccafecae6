/*
 * Turns the bytes of a file into plain text, choosing the reader by the ending of the name. Word
 * and PDF files get their headings marked, by paragraph style in one and by letter height in the
 * other. An unknown ending and a reader that throws both end in undefined.
 */
import { unzipSync } from 'fflate'

/** The text of an example file, one paragraph a line, headings marked by `#`; undefined when it cannot be read. */
export async function readDocument(name: string, bytes: Uint8Array): Promise<string | undefined> {
  try {
    // With fatal set, bytes that are no valid UTF-8 throw instead of turning into replacement
    // characters.
    if (/\.(md|markdown|txt)$/i.test(name)) return new TextDecoder('utf-8', { fatal: true }).decode(bytes)
    if (/\.docx$/i.test(name)) return readWord(bytes)
    // The await has to stay: without it a failing promise would leave the function past the catch.
    if (/\.pdf$/i.test(name)) return await readPdf(bytes)
    if (/\.xlsx$/i.test(name)) return await readWorkbook(bytes)
  } catch {
    return undefined
  }
  return undefined
}

function readWord(bytes: Uint8Array): string | undefined {
  const { 'word/document.xml': file } = unzipSync(bytes)
  // If the archive has no such entry, this decodes to an empty text, no paragraph matches, and the
  // result is undefined.
  const xml = new TextDecoder().decode(file)
  return xml
    .match(/<w:p[ >].*?<\/w:p>/gs)
    ?.map((paragraph) => {
      // Word may split a sentence into several runs, so the parts are joined without a blank.
      const parts = [...paragraph.matchAll(/<w:t(?: [^>]*)?>([^<]*)</g)].map(([, part]) => part)
      return (/<w:pStyle w:val="(?:Heading|Title)/.test(paragraph) ? '# ' : '') + decode(parts.join(''))
    })
    .join('\n')
}

/** A row a line, each value beside the name of its column. */
async function readWorkbook(bytes: Uint8Array): Promise<string> {
  const { read, utils } = await import('@e965/xlsx')
  const rows = Object.values(read(bytes).Sheets).flatMap((sheet) =>
    utils.sheet_to_json<Record<string, string>>(sheet, { raw: false }),
  )
  return rows
    .map((row) =>
      Object.entries(row)
        .map(([name, value]) => `${name}: ${value}`)
        .join(', '),
    )
    .join('\n')
}

/**
 * The ampersand comes last, so that "&amp;lt;" becomes "&lt;" and not "<".
 */
function decode(text: string): string {
  return text
    .replaceAll('&lt;', '<')
    .replaceAll('&gt;', '>')
    .replaceAll('&quot;', '"')
    .replaceAll('&apos;', "'")
    .replaceAll('&amp;', '&')
}

type PdfLine = { text: string; height: number }

async function readPdf(data: Uint8Array): Promise<string> {
  // Loading the reader takes longer than starting all services.
  const { getDocument } = await import('pdfjs-dist/legacy/build/pdf.mjs')
  const document = await getDocument({ data, verbosity: 0 }).promise
  const lines: PdfLine[] = [{ text: '', height: 0 }]
  for (let number = 1; number <= document.numPages; number += 1) {
    const { items } = await (await document.getPage(number)).getTextContent()
    for (const item of items) {
      const line = lines.at(-1)
      if (!line || !('str' in item)) continue
      line.text += item.str
      line.height = Math.max(line.height, item.height)
      if (item.hasEOL) lines.push({ text: '', height: 0 })
    }
    // The end of a page also ends the line, even if its last item does not say so.
    lines.push({ text: '', height: 0 })
  }
  const body = usualHeight(lines)
  return lines.map(({ text, height }) => (height > body && text.trim() ? `# ${text}` : text)).join('\n')
}

/** Headings are set larger than most of the text. */
function usualHeight(lines: PdfLine[]): number {
  // Counts characters for each height, not lines: 240 characters at height 10 outweigh a title of
  // 20 at height 16, so 10 is usual and the title becomes a heading.
  const lengths = new Map<number, number>()
  for (const { text, height } of lines) lengths.set(height, (lengths.get(height) ?? 0) + text.length)
  return [...lengths].toSorted(([, a], [, b]) => b - a)[0]?.[0] ?? 0
}
