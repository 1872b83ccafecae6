import { unzipSync } from 'fflate'

interface Limits {
  isWanted?: (name: string) => boolean
  maxBytes: number
}

/** The files in an archive. What it says of their size is checked, and nothing is unpacked beyond that. */
export function unpack(archive: Uint8Array, { isWanted, maxBytes }: Limits) {
  let bytes = 0
  return unzipSync(archive, {
    filter({ name, size, originalSize }) {
      if (isWanted?.(name) === false) return false
      // What is not compressed is taken as it lies there, whatever size it names.
      bytes += Math.max(size, originalSize)
      if (bytes > maxBytes) throw new Error('The file unpacks to too much')
      return true
    },
  })
}

export function namesIn(archive: Uint8Array): string[] {
  const names: string[] = []
  unzipSync(archive, {
    filter({ name }) {
      names.push(name)
      return false
    },
  })
  return names
}
