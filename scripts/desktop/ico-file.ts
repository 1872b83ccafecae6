const HEADER_BYTES = 6
const ENTRY_BYTES = 16

type Picture = { size: number; png: Buffer }

/** The Windows icon format: a table of contents, then each size as a PNG. */
export function icoFile(pictures: Picture[]): Buffer {
  const contents = Buffer.alloc(HEADER_BYTES + ENTRY_BYTES * pictures.length)
  contents.writeUInt16LE(1, 2) // an icon, no pointer
  contents.writeUInt16LE(pictures.length, 4)
  let offset = contents.length
  for (const [index, { size, png }] of pictures.entries()) {
    const entry = HEADER_BYTES + ENTRY_BYTES * index
    const side = size === 256 ? 0 : size // one byte has to do
    contents.writeUInt8(side, entry)
    contents.writeUInt8(side, entry + 1)
    contents.writeUInt16LE(1, entry + 4) // colour planes
    contents.writeUInt16LE(32, entry + 6) // bits a pixel
    contents.writeUInt32LE(png.length, entry + 8)
    contents.writeUInt32LE(offset, entry + 12)
    offset += png.length
  }
  return Buffer.concat([contents, ...pictures.map(({ png }) => png)])
}
