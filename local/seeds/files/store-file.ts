import type { World } from '../../core/world/world.ts'
import type { StoredPatientFile } from '../../domains/file/stored.ts'
import { mimeTypeOf } from '../../domains/file/types.ts'
import type { FileContent } from '../../outside/stored-files.ts'

type SeededFile = Pick<StoredPatientFile, 'id' | 'patient_id' | 'name' | 'uploaded_at' | 'uploaded_by_id'> &
  Partial<StoredPatientFile>

/** A file that was uploaded and read long ago. */
export function storeFile(world: World, content: FileContent, file: SeededFile): StoredPatientFile {
  const { id, name, page_estimate = null } = file
  const mime_type = mimeTypeOf(name) ?? ''
  world.collection('uploads').put({
    id,
    name,
    mime_type,
    get size() {
      return content.bytes.length
    },
    page_estimate,
    headers: {},
    expires_at: world.clock.time(),
    content,
    is_confirmed: true,
  })
  return world.collection('patient_files').put<StoredPatientFile>({
    mime_type,
    // Asked for only when somebody looks: making the files takes longer than the rest of a reset.
    get size_bytes() {
      return content.bytes.length
    },
    page_estimate,
    source_chat: null,
    state: 'ready',
    failure: null,
    reading_since: null,
    page_ms: 0,
    tries: 1,
    ...file,
  })
}
