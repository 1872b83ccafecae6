import { zipSync } from 'fflate'
import { expect, test } from 'vitest'
import { unpack } from './unpack'

const SIZE = 100_000
/** Where the list of files names the size of the first one. */
const NAMED_SIZE = 24

function archiveOf(level: 0 | 6, namedSize: number) {
  const archive = zipSync({ 'scan.png': [new Uint8Array(SIZE).fill(7), { level }] })
  const list = new DataView(archive.buffer, new DataView(archive.buffer).getUint32(archive.length - 6, true))
  list.setUint32(NAMED_SIZE, namedSize, true)
  return archive
}

test.each([0, 6] as const)(
  'no more is unpacked than allowed, whatever size a file names (packed: %s)',
  (level) => {
    const unpacked = (namedSize: number, maxBytes: number) =>
      unpack(archiveOf(level, namedSize), { maxBytes })['scan.png']?.length
    expect(unpacked(SIZE, SIZE)).toBe(SIZE)
    expect(() => unpacked(SIZE, SIZE - 1)).toThrow('too much')
    const unpackedOfFalseSize = () => unpacked(10, SIZE - 1)
    if (level === 0) expect(unpackedOfFalseSize).toThrow('too much')
    else expect(unpackedOfFalseSize()).toBe(10)
  },
)
