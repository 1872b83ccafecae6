import { inflateSync } from 'node:zlib'

/**
 * An envelope is a line of JSON about itself, then for each item a line of JSON (`type`, often `length`) and the
 * item. Without a length the item ends with its line.
 */
export function readEnvelope(bytes: Buffer): { name: string; properties: unknown }[] {
  const about = parse(bytes.subarray(0, endOfLine(bytes, 0)))
  const items: { name: string; properties: unknown }[] = []
  // Names the page or request that the items belong to.
  if (about?.['trace']) items.push({ name: 'trace', properties: about['trace'] })
  let place = endOfLine(bytes, 0) + 1
  while (place < bytes.length) {
    const headerEnd = endOfLine(bytes, place)
    const { type, length } = parse(bytes.subarray(place, headerEnd)) ?? {}
    const start = headerEnd + 1
    const end = typeof length === 'number' ? start + length : endOfLine(bytes, start)
    const content = bytes.subarray(start, end)
    if (typeof type === 'string')
      items.push({ name: type, properties: parse(unpacked(content)) ?? { bytes: content.length } })
    place = end + 1
  }
  return items
}

/** A replay is packed behind one line that is not. */
function unpacked(content: Buffer): Buffer {
  const packed = content.subarray(endOfLine(content, 0) + 1)
  return packed[0] === 0x78 ? inflateSync(packed) : content
}

function endOfLine(bytes: Buffer, from: number): number {
  const end = bytes.indexOf('\n', from)
  return end === -1 ? bytes.length : end
}

function parse(bytes: Buffer): Record<string, unknown> | undefined {
  try {
    return JSON.parse(bytes.toString())
  } catch {
    return undefined
  }
}
