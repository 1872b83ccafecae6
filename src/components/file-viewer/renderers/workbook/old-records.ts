import { CFB } from '@e965/xlsx'

const RECORD = { start: 0x809, font: 0x31, object: 0x5d }
const CHART = 0x20
/** Comments are shown at their cells. Buttons, and the arrows of filters, say nothing. */
const SILENT_OBJECTS = [0x07, 0x14, 0x19]
const STRUCK = 0x08

/** Whether more than cells is in a file of Excel's old versions. Fails where the library can't say what cells mean. */
export function hasObjects(bytes: Uint8Array): boolean {
  let isFound = false
  for (const { kind, content } of recordsOf(bytes)) {
    const numberAt = (place: number) => (place + 2 <= content.byteLength ? content.getUint16(place, true) : 0)
    // Which cells and words have these letters the library doesn't say.
    if (kind === RECORD.font && (numberAt(2) & STRUCK || numberAt(8)))
      throw new Error('Some cells or words may be struck out')
    isFound ||= kind === RECORD.start && numberAt(2) === CHART
    isFound ||= kind === RECORD.object && !SILENT_OBJECTS.includes(numberAt(4))
  }
  return isFound
}

function* recordsOf(bytes: Uint8Array) {
  const file: unknown = CFB.read(bytes, { type: 'array' })
  const main: { content?: ArrayLike<number> } | null = CFB.find(file, '/Workbook') ?? CFB.find(file, '/Book')
  const { buffer } = Uint8Array.from(main?.content ?? [])
  const records = new DataView(buffer)
  let start = 0
  while (start + 4 <= buffer.byteLength) {
    const length = Math.min(records.getUint16(start + 2, true), buffer.byteLength - start - 4)
    yield { kind: records.getUint16(start, true), content: new DataView(buffer, start + 4, length) }
    start += 4 + length
  }
}
