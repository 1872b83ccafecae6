import { CFB } from '@e965/xlsx'

const FONT = 0x31
const STRUCK = 0x08

/** Whether a file of Excel's old versions has raised or struck letters. The library doesn't say which ones they are. */
export function hasLooks(bytes: Uint8Array): boolean {
  const file: unknown = CFB.read(bytes, { type: 'array' })
  const main: { content?: ArrayLike<number> } | null = CFB.find(file, '/Workbook') ?? CFB.find(file, '/Book')
  const records = new DataView(Uint8Array.from(main?.content ?? []).buffer)
  for (let start = 0; start + 4 <= records.byteLength;) {
    const content = start + 4
    const end = content + records.getUint16(start + 2, true)
    if (records.getUint16(start, true) === FONT && end >= content + 10 && end <= records.byteLength) {
      const isStruck = records.getUint16(content + 2, true) & STRUCK
      const isRaised = records.getUint16(content + 8, true)
      if (isStruck || isRaised) return true
    }
    start = end
  }
  return false
}
