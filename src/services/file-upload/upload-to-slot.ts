import { create } from 'axios'
import { z } from 'zod'
import { readRecord, unread, type ReadOptions } from '@/config/backend/answers'
import { apiClient } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { mimeTypeForFile } from './file-types'
import { estimatePageCount } from './page-estimate'
import { UnsupportedUploadError } from './upload-errors'

/**
 * Storage is no part of the backend: it gets neither session nor token, only what the slot says. It answers nothing, and
 * Firefox reports an empty answer as broken XML unless it is text.
 */
const storage = create({ withCredentials: false, withXSRFToken: false, responseType: 'text' })

/** A place in storage for one file. Its headers must reach storage as they came, so no key is converted. */
const uploadSlotSchema = z
  .object({
    headers: z.record(z.string(), z.string()),
    method: z.literal('PUT'),
    upload_id: z.string(),
    url: z.string(),
    ...unread({ expires_at: z.string(), object_key: z.string() }),
  })
  .transform(({ headers, upload_id, url }) => ({ headers, uploadId: upload_id, url }))
type UploadSlot = z.output<typeof uploadSlotSchema>

export interface UploadOwner {
  kind: 'patient' | 'chat'
  id: number
}

export type OnProgress = (percent: number) => void

export interface StoredFile {
  name: string
  pageEstimate?: number
  uploadId: string
}

interface UploadOptions extends ReadOptions {
  onProgress?: OnProgress
}

/** Types the file, asks for a place in storage and sends the bytes there. Nothing is saved until someone names the upload. */
export async function uploadToSlot(
  file: File,
  owner: UploadOwner,
  { onProgress, signal }: UploadOptions = {},
): Promise<StoredFile> {
  const type = mimeTypeForFile(file)
  if (!type) throw new UnsupportedUploadError()
  const pageEstimate = await estimatePageCount(file)
  signal?.throwIfAborted()
  const about = { name: file.name, pageEstimate, size: file.size, type }
  const slot = await requestUploadSlot(owner, about, { signal })
  signal?.throwIfAborted()
  await putFileToSlot(file, slot, { onProgress, signal })
  signal?.throwIfAborted()
  return { name: file.name, ...(pageEstimate && { pageEstimate }), uploadId: slot.uploadId }
}

const requestUploadSlot = ({ kind, id }: UploadOwner, file: object, options: ReadOptions) =>
  readRecord(
    uploadSlotSchema,
    apiClient.post(`${kind}s/${id}/upload-slots`, toSnakeCaseKeys(file), { ...options, skipCamelKeys: true }),
  )

async function putFileToSlot(
  file: File,
  { url, headers }: UploadSlot,
  { onProgress, signal }: UploadOptions,
) {
  await storage.put(url, file, {
    headers,
    signal,
    onUploadProgress: ({ progress }) => {
      if (progress !== undefined) onProgress?.(Math.round(progress * 100))
    },
  })
}
