const DIRECTORY_END = 0x06054b50
const DIRECTORY_ENTRY = 0x02014b50
const MAX_END_BYTES = 22 + 0xffff

/** How many bytes the files in an archive say they unpack to, those with the given ending alone; 0 for what is no archive. */
export async function unpackedSize(archive: Blob, ending = ''): Promise<number> {
  const tailStart = Math.max(0, archive.size - MAX_END_BYTES)
  const tail = new DataView(await archive.slice(tailStart).arrayBuffer())
  let end = tail.byteLength - 22
  while (end >= 0 && tail.getUint32(end, true) !== DIRECTORY_END) end -= 1
  if (end < 0) return 0
  const start = tail.getUint32(end + 16, true)
  const directory = new DataView(await archive.slice(start, tailStart + end).arrayBuffer())
  let size = 0
  let entry = 0
  while (entry + 46 <= directory.byteLength && directory.getUint32(entry, true) === DIRECTORY_ENTRY) {
    const nameLength = directory.getUint16(entry + 28, true)
    const name = new TextDecoder().decode(new Uint8Array(directory.buffer, entry + 46, nameLength))
    if (name.endsWith(ending)) size += directory.getUint32(entry + 24, true)
    entry += 46 + nameLength + directory.getUint16(entry + 30, true) + directory.getUint16(entry + 32, true)
  }
  return size
}
