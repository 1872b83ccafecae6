import { writeFileSync } from 'node:fs'
import { test } from '@playwright/test'

/** As people choose it: of bytes that come without a disk, the browser takes minutes to be told. */
export function fileOnDisk(name: string, content: Uint8Array): string {
  const path = test.info().outputPath(name)
  writeFileSync(path, content)
  return path
}
