/** A plain PDF: one list of lines for each page. */
export function makePdf(pages: string[][]): Uint8Array<ArrayBuffer> {
  // An object's number is its position in the list below plus one. Catalogue, page tree and font
  // take 1 to 3, so page 0 is object 4 with its content in 5, and page 1 is object 6 with its
  // content in 7.
  const pageIds = pages.map((_, index) => 4 + index * 2)
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pageIds.map((id) => `${id} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    ...pages.flatMap((lines, index) => [pageObject((pageIds[index] ?? 0) + 1), stream(textOf(lines))]),
  ]
  return writeFile(objects)
}

function pageObject(contentId: number): string {
  return (
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] ' +
    `/Resources << /Font << /F1 3 0 R >> >> /Contents ${contentId} 0 R >>`
  )
}

function stream(content: string): string {
  // Characters can stand for bytes here only because writeFile encodes as latin1, one byte for
  // each.
  return `<< /Length ${content.length} >>\nstream\n${content}\nendstream`
}

function textOf([title = '', ...lines]: string[]): string {
  const quoted = (line: string) => `(${line.replaceAll(/[\\()]/g, String.raw`\$&`)})`
  const rest = lines.map((line) => `${quoted(line)} '`).join('\n')
  // The `'` operator moves down by the 18 set with TL before it shows a line, so the first line
  // under the title sits at 770 - 14 - 18 = 738.
  return `BT /F1 18 Tf 60 770 Td ${quoted(title)} Tj /F1 11 Tf 18 TL 0 -14 Td\n${rest}\nET`
}

/** Every object's place in the file stands in the table at its end, in exactly 20 bytes each. */
function writeFile(objects: string[]): Uint8Array<ArrayBuffer> {
  let file = '%PDF-1.4\n'
  const places: number[] = []
  for (const [index, object] of objects.entries()) {
    places.push(file.length)
    file += `${index + 1} 0 obj\n${object}\nendobj\n`
  }
  const table = places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('')
  // The free entry 0 that heads the table counts too.
  const size = objects.length + 1
  // The table is not yet appended, so file.length is exactly where `xref` will begin.
  const trailer = `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`
  return new Uint8Array(
    Buffer.from(`${file}xref\n0 ${size}\n0000000000 65535 f \n${table}${trailer}`, 'latin1'),
  )
}
