import { randomUUID } from 'node:crypto'
import { z } from 'zod'
import type { Call } from '../../core/server/call.ts'
import { refuse } from '../../core/server/refusal.ts'
import { name } from '../../core/server/values.ts'
import type { World } from '../../core/world/world.ts'
import { mimeTypeOf } from './types.ts'

const SLOT_LIFETIME_MS = 15 * 60_000
/** What was uploaded and never used is thrown away. */
const UNUSED_LIFETIME_MS = 24 * 60 * 60_000
const MEGABYTE = 1024 * 1024

const FILE = z.object({
  name,
  size: z.int().nonnegative(),
  type: z.string(),
  page_estimate: z.int().positive().optional(),
})

/** A place in storage for one file, of a patient or of a chat. The bytes go there with exactly these headers. */
export function openUploadSlot(call: Call) {
  const { world } = call
  const { name: fileName, size, type, page_estimate = null } = call.read(FILE)
  if (mimeTypeOf(fileName) !== type) refuse('upload_type_mismatch')
  const { max_file_megabytes: most } = world.settings.attachment_limits
  if (most !== null && size > most * MEGABYTE) refuse('upload_too_large')
  const upload = world.collection('uploads').put({
    // Screens compare these ids in lower case.
    id: randomUUID(),
    name: fileName,
    mime_type: type,
    size,
    page_estimate,
    headers: { 'Content-Type': type, 'x-goog-content-length-range': `0,${size}` },
    expires_at: world.clock.time(SLOT_LIFETIME_MS),
    content: null,
    is_confirmed: false,
  })
  return {
    upload_id: upload.id,
    object_key: `uploads/${upload.id}`,
    url: `${world.origin}/storage/slots/${upload.id}`,
    method: 'PUT',
    headers: upload.headers,
    expires_at: upload.expires_at,
  }
}

/** The file of an upload that is to be used now. */
export function usableUpload(world: World, uploadId: string) {
  const upload = world.collection('uploads').get(uploadId)
  if (!upload?.content) return refuse('upload_not_found')
  const isThrownAway = Date.parse(upload.expires_at) + UNUSED_LIFETIME_MS < world.clock.now()
  return isThrownAway && !upload.is_confirmed ? refuse('upload_not_found') : upload
}
