/*
 * Simulates the reading of a patient's file as a timed job and reports how far it has come. The
 * job's script or words in the file's name decide speed and outcome. Progress is not stored but
 * worked out from the start time and the `page_ms` that the job leaves on the file.
 */
import type { World } from '../../core/world/world.ts'
import { scriptWords } from '../../scripts/catalogue.ts'
import type { StoredPatientFile } from './stored.ts'

/**
 * The first match wins: a file named "empty-encrypted.pdf" fails as encrypted.
 */
const REASONS = ['encrypted', 'corrupt', 'empty', 'unreadable', 'unavailable'] as const
const OPENING_MS = 1_000
const PAGE_MS = 200
const SLOW_PAGE_MS = 5_000

/** The assistant reads a file before it can answer from it: opens it, then page by page. */
export function startReading(world: World, file: StoredPatientFile): void {
  // A running reading is not started twice. A file in processing without a start time is held
  // back, and does start here.
  if (file.state === 'processing' && file.reading_since) return
  const pages = file.page_estimate ?? 1
  // Counted before the job runs, so the first reading sees 1.
  file.tries += 1
  Object.assign(file, { state: 'processing', failure: null, reading_since: world.clock.time() })
  world.jobs.start({
    name: 'file-reading',
    lasts: (script) => {
      const isSlow = script === 'slow' || scriptWords(file.name).includes('slow')
      file.page_ms = isSlow ? SLOW_PAGE_MS : (world.settings.timings['file-reading'] ?? PAGE_MS)
      // Three pages at 200 ms take 1,000 + 600 = 1,600 ms.
      return OPENING_MS + pages * file.page_ms
    },
    run: (script) => {
      const reason = REASONS.find((word) => word === script || file.name.toLowerCase().includes(word))
      // What is unavailable now may be there at the next try.
      const isBack = reason === 'unavailable' && file.tries > 1
      file.state = reason && !isBack ? 'failed' : 'ready'
      file.failure = reason && !isBack ? { reason, stage: 'reading' } : null
    },
  })
}

export function toFileStatus(world: World, file: StoredPatientFile) {
  return { id: file.id, state: file.state, failure: file.failure, ...progress(world, file) }
}

function progress(world: World, { state, page_estimate, reading_since, page_ms }: StoredPatientFile) {
  const pages_total = page_estimate ?? 1
  if (state === 'ready') return { pages_read: pages_total, pages_total }
  // Opening time is taken off first: 1,500 ms after the start, at 200 ms a page, two pages are
  // read. Without a start time, -1 leads to the nulls below.
  const readingMs = reading_since ? world.clock.now() - Date.parse(reading_since) - OPENING_MS : -1
  if (state !== 'processing' || readingMs < 0) return { pages_read: null, pages_total: null }
  // Capped, because the clock may run past the last page before the state changes.
  return { pages_read: Math.min(pages_total, Math.floor(readingMs / page_ms)), pages_total }
}
