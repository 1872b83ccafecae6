import { CFB } from '@e965/xlsx'

/** Kinds of records, and of the objects that lie over the cells. */
const RECORD = { start: 0x809, font: 0x31, object: 0x5d, text: 0x1b6 }
const OBJECT = { chart: 0x05, button: 0x07, picture: 0x08, tickBox: 0x0b, choice: 0x0c, comment: 0x19 }
const CELLS = new Set([0x06, 0xbd, 0xd6, 0xfd, 0x203, 0x204, 0x205, 0x27e])
const SHEET = 0x10
const STRUCK = 0x08

/** Fails for a file of Excel's old versions that says more than the library reads of it. */
export function refuseMoreThanCells(bytes: Uint8Array): void {
  let object = 0
  let hasPictures = false
  let hasCells = true
  const endSheet = () => {
    // The scan of a result, or a curve. An empty table would say that there is nothing.
    if (hasPictures && !hasCells) throw new Error('A sheet holds pictures alone')
  }
  for (const { kind, content } of recordsOf(bytes)) {
    const numberAt = (place: number) => (place + 2 <= content.byteLength ? content.getUint16(place, true) : 0)
    // Which cells and words have these letters the library doesn't say.
    if (kind === RECORD.font && (numberAt(2) & STRUCK || numberAt(8)))
      throw new Error('Some cells or words may be struck out')
    if (kind === RECORD.start && numberAt(2) === SHEET) {
      endSheet()
      hasPictures = false
      hasCells = false
    }
    if (CELLS.has(kind)) hasCells = true
    if (kind === RECORD.object) {
      object = numberAt(4)
      hasPictures ||= object === OBJECT.picture || object === OBJECT.chart
    }
    const isAnswer = object === OBJECT.tickBox || object === OBJECT.choice
    const hasWords = kind === RECORD.text && numberAt(10) > 0
    if (isAnswer || (hasWords && object !== OBJECT.comment && object !== OBJECT.button))
      throw new Error('Words stand beside the cells')
  }
  endSheet()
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
