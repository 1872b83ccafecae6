/*
 * Turns a brightness function into a grey PNG or TIFF file. Both makers get their rows from
 * `pixels`, one byte for each point, and differ in what they put around them: PNG compresses the
 * rows and wraps them in checksummed chunks, TIFF stores them as they are.
 */
import { crc32, deflateSync } from 'node:zlib'

/** How bright each point is, from 0 to 255. */
export type Picture = { width: number; height: number; at: (x: number, y: number) => number }

/**
 * Values are rounded and clamped because a buffer keeps only the low 8 bits: 256 would turn from
 * white to black.
 */
function pixels({ width, height, at }: Picture): Buffer[] {
  return Array.from({ length: height }, (_, y) =>
    Buffer.from(Array.from({ length: width }, (__, x) => Math.max(0, Math.min(255, Math.round(at(x, y)))))),
  )
}

export function pngFile(picture: Picture): Uint8Array {
  const header = Buffer.alloc(13)
  header.writeUInt32BE(picture.width, 0)
  header.writeUInt32BE(picture.height, 4)
  // 8 bits of grey; the rest stays 0.
  header.writeUInt8(8, 8)
  // Each row begins with the number of its filter: none.
  const rows = Buffer.concat(pixels(picture).flatMap((row) => [Buffer.from([0]), row]))
  const signature = Buffer.from('89504e470d0a1a0a', 'hex')
  return Buffer.concat([signature, chunk('IHDR', header), chunk('IDAT', deflateSync(rows)), chunk('IEND')])
}

/**
 * The length counts the data alone, while the checksum covers the type as well.
 */
function chunk(type: string, data = Buffer.alloc(0)): Buffer {
  const body = Buffer.concat([Buffer.from(type), data])
  const length = Buffer.alloc(4)
  length.writeUInt32BE(data.length)
  const checksum = Buffer.alloc(4)
  checksum.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, checksum])
}

/** Uncompressed, as an office scanner writes it: header, one directory, the points. */
export function tiffFile(picture: Picture): Uint8Array {
  const { width, height } = picture
  const LONG = 4
  // TIFF wants its tags in ascending order. The points start at 8 + 2 + 9 * 12 + 4 = 122, where 9
  // is the number of tags: a tag more or less changes it.
  const tags = [
    [256, width],
    [257, height],
    [258, 8],
    [259, 1],
    [262, 1],
    [273, 8 + 2 + 9 * 12 + 4],
    [277, 1],
    [278, height],
    [279, width * height],
  ]
  // A count, 12 bytes for each tag, and 4 bytes that stay 0 because no other directory follows.
  const directory = Buffer.alloc(2 + tags.length * 12 + 4)
  directory.writeUInt16LE(tags.length)
  for (const [index, [tag = 0, value = 0]] of tags.entries()) {
    directory.writeUInt16LE(tag, 2 + index * 12)
    directory.writeUInt16LE(LONG, 4 + index * 12)
    directory.writeUInt32LE(1, 6 + index * 12)
    directory.writeUInt32LE(value, 10 + index * 12)
  }
  return Buffer.concat([Buffer.from('49492a0008000000', 'hex'), directory, ...pixels(picture)])
}
