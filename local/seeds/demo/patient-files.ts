/*
 * Gives the first patient one stored file for each sample, then three more that reuse the content
 * of the first sample: one shared in a chat, one in an unknown state and one whose reading is
 * started here. All go through `add`, whose last argument overrides its defaults.
 */
import { startReading } from '../../domains/file/reading.ts'
import type { StoredPatientFile } from '../../domains/file/stored.ts'
import { FileContent } from '../../outside/stored-files.ts'
import { FILES_OF_HELEN } from '../files/files-of-helen.ts'
import { storeFile } from '../files/store-file.ts'
import type { Practice, PracticePart } from '../practice.ts'

const DAY_MS = 86_400_000
const REASONS = ['encrypted', 'corrupt', 'empty', 'unreadable', 'unavailable']
const HELENS_CHAT = 211

// The same bytes after every reset, so they are made once.
const FILES = FILES_OF_HELEN.map((file) => ({ ...file, content: new FileContent(file.make) }))

/** Helen's files: every type, and every state that reading them can be in. */
export const patientFiles: PracticePart = (practice) => {
  const { id, world } = practice
  for (const [index, file] of FILES.entries()) {
    // The file name decides the state: a name with '(corrupt)' in it is stored as failed with the
    // reason `corrupt`, and a name without any of these words as ready.
    const reason = REASONS.find((word) => file.name.includes(`(${word})`))
    add(practice, index + 1, file, file.content, {
      state: reason ? 'failed' : 'ready',
      failure: reason ? { reason, stage: 'reading' } : null,
    })
  }
  const [first] = FILES
  if (!first) return
  const source_chat = { id: id(HELENS_CHAT), title: 'Readings and dizziness' }
  add(practice, 21, { name: 'Shared in a chat.pdf', pages: 3 }, first.content, { source_chat })
  add(practice, 22, { name: 'Nobody knows.pdf', pages: 3 }, first.content, { state: 'unknown' })
  const being = add(practice, 0, { name: 'Specialist report #slow.pdf', pages: 60 }, first.content, {})
  being.uploaded_at = world.clock.time()
  // Has to come after `add`, because it works on the stored file.
  startReading(world, being)
}

/**
 * `seeded` ends the id and also sets the age, six days a step: file 3 was uploaded 18 days ago,
 * file 21 126 days ago. As a constant, `add` exists once the module has loaded, which is before
 * `patientFiles` is called.
 */
const add = (
  { world, owner, id }: Practice,
  seeded: number,
  { name, pages = null }: { name: string; pages?: number | null },
  content: FileContent,
  known: Partial<StoredPatientFile>,
) =>
  storeFile(world, content, {
    id: `file-${id(1)}-${seeded}`,
    patient_id: id(1),
    name,
    page_estimate: pages,
    uploaded_at: world.clock.time(-seeded * 6 * DAY_MS),
    uploaded_by_id: owner.id,
    ...known,
  })
