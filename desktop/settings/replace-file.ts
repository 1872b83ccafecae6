import { renameSync, rmSync, writeFileSync } from 'node:fs'

/** Puts whole new content in the place of a file. When that fails, on a full disk say, the former content stays. */
export function replaceFile(path: string, content: string | Uint8Array) {
  const beside = `${path}.new`
  try {
    writeFileSync(beside, content)
    renameSync(beside, path)
  } catch (error) {
    rmSync(beside, { force: true })
    throw error
  }
}
