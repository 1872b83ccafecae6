import { pause } from '../waiting'

const RELEASE_AFTER_MS = 60_000

/** Safari forgets a file that it hasn't begun to save when the next one comes. */
const BETWEEN_FILES_MS = 400
let turn = Promise.resolve()

/** Done once the browser has it. */
export function saveBlobAsFile(blob: Blob, name: string): Promise<void> {
  const given = turn.then(() => give(blob, name))
  turn = given.then(() => pause(BETWEEN_FILES_MS))
  return given
}

function give(blob: Blob, name: string) {
  const address = URL.createObjectURL(blob)
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
  // The browser reads the file after this click, on a busy machine much later.
  setTimeout(() => URL.revokeObjectURL(address), RELEASE_AFTER_MS)
}
