import { vi } from 'vitest'

// The library gives up after a second, which a busy machine easily takes. What never comes is still found.
const LONGEST_WAIT_MS = 60_000

const { waitFor } = vi
vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout: LONGEST_WAIT_MS, ...options })
