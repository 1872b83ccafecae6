import { z } from 'zod'
import { tabStorage } from './local-storage'

/**
 * Bytes that outlive a reload of the page, in the text storage that the browser keeps for this tab alone. It takes
 * some five million characters, and each holds two bytes.
 */

/** As much of the parts as the browser takes, from the first one on. */
export function keepInTab(key: string, about: unknown, parts: Uint8Array[]) {
  const text = toText(parts)
  const header = JSON.stringify({ about, lengths: parts.map(({ length }) => length) })
  for (
    let length = text.length;
    !tabStorage.write(key, `${header}\n${text.slice(0, length)}`) && length > 0;
  ) {
    length = Math.floor(length / 2)
  }
}

/** Gives what was kept, once, if this version can read it. */
export function takeFromTab<About>(
  key: string,
  schema: z.ZodType<About>,
): { about: About; parts: Uint8Array<ArrayBuffer>[] } | null {
  try {
    const kept = tabStorage.read(key) ?? ''
    tabStorage.remove(key)
    const [header = ''] = kept.split('\n', 1)
    const { about, lengths } = z
      .object({ about: schema, lengths: z.array(z.number()) })
      .parse(JSON.parse(header))
    const bytes = toBytes(kept.slice(header.length + 1))
    let end = 0
    return { about, parts: lengths.map((length) => bytes.slice(end, (end += length))) }
  } catch {
    return null
  }
}

const CHARACTERS_AT_ONCE = 8_192

function toText(parts: Uint8Array[]) {
  const length = parts.reduce((sum, part) => sum + part.length, 0)
  const bytes = new Uint8Array(length + (length % 2))
  let offset = 0
  for (const part of parts) {
    bytes.set(part, offset)
    offset += part.length
  }
  const characters = new Uint16Array(bytes.buffer)
  const pieces: string[] = []
  for (let start = 0; start < characters.length; start += CHARACTERS_AT_ONCE) {
    pieces.push(String.fromCharCode(...characters.subarray(start, start + CHARACTERS_AT_ONCE)))
  }
  return pieces.join('')
}

function toBytes(text: string) {
  const characters = new Uint16Array(text.length)
  for (let index = 0; index < text.length; index += 1) characters[index] = text.charCodeAt(index)
  return new Uint8Array(characters.buffer)
}
