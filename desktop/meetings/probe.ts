import { execFile } from 'node:child_process'

const PROBE_TIMEOUT_MS = 2_000
const MAX_OUTPUT_BYTES = 4 * 1024 * 1024

/** What a small program of the system prints. Null when it fails or prints too much; rejects when it takes too long. */
export const runProbe = (file: string, args: string[] = []) =>
  new Promise<string | null>((resolve, reject) => {
    const options = { timeout: PROBE_TIMEOUT_MS, maxBuffer: MAX_OUTPUT_BYTES, windowsHide: true }
    execFile(file, args, options, (failure, output) => {
      if (failure?.killed) reject(failure)
      else resolve(failure ? null : output)
    })
  })

export type RunProbe = typeof runProbe
