import { pause } from '@/utils/waiting'
import { getRetryDelay } from './retry-delay'
import { toUploadError, type UploadError } from './upload-errors'
import type { OnProgress } from './upload-to-slot'

/**
 * Files on their way into storage: a few at a time, in the order in which they were added. An item is queued, then
 * uploading (also while it waits for another try), then done or failed. One that is removed is gone at once; what
 * its upload still brings is handed to `onOrphaned`.
 */

export const UPLOAD_QUEUE_CONCURRENCY = 4

export type UploadItem<Result> = {
  /** Never repeats while the page lives. */
  localId: string
  file: File
  /** Whole percents of the bytes that have been sent. */
  progress: number
} & (
  | { status: 'queued' | 'uploading' }
  | { status: 'done'; result: Result }
  | { status: 'error'; error: UploadError }
)

export interface UploadQueueOptions<Result> {
  concurrency?: number
  uploadFile: (file: File, onProgress: OnProgress) => Promise<Result>
  onChange?: (items: readonly UploadItem<Result>[]) => void
  onUploaded?: (result: Result) => void
  /** The item was removed while its file was uploaded. */
  onOrphaned?: (result: Result) => void
}

export type UploadQueue<Result> = ReturnType<typeof createUploadQueue<Result>>

let uploadCount = 0

export function createUploadQueue<Result>({
  concurrency = UPLOAD_QUEUE_CONCURRENCY,
  uploadFile,
  onChange,
  onUploaded,
  onOrphaned,
}: UploadQueueOptions<Result>) {
  type Item = UploadItem<Result>
  let items: readonly Item[] = []
  const waiting = new Set<() => void>()

  const find = (localId: string) => items.find((item) => item.localId === localId)

  function show(changed: readonly Item[]) {
    items = changed
    onChange?.(items)
    for (const checkIfSettled of waiting) checkIfSettled()
  }

  const replace = (next: Item) => show(items.map((item) => (item.localId === next.localId ? next : item)))
  const keep = (isKept: (item: Item) => boolean) => show(items.filter(isKept))

  function pump() {
    while (items.filter(({ status }) => status === 'uploading').length < concurrency) {
      const next = items.find(({ status }) => status === 'queued')
      if (!next) return
      void upload(next)
    }
  }

  function uploadAgain(localId: string) {
    const item = find(localId)
    if (!item || !isSettled(item)) return
    replace({ localId, file: item.file, status: 'queued', progress: 0 })
    pump()
  }

  async function upload({ localId, file }: Item) {
    replace({ localId, file, status: 'uploading', progress: 0 })
    const end = await uploadPatiently(localId, file).then(
      (result) => ({ status: 'done', progress: 100, result }) as const,
      (failure: unknown) => ({ status: 'error', progress: 0, error: toUploadError(failure) }) as const,
    )
    const isListed = Boolean(find(localId))
    if (isListed) replace({ localId, file, ...end })
    pump()
    if (end.status === 'done') (isListed ? onUploaded : onOrphaned)?.(end.result)
  }

  async function uploadPatiently(localId: string, file: File, retries = 0): Promise<Result> {
    try {
      return await uploadFile(file, (progress) => {
        const item = find(localId)
        if (item?.status === 'uploading' && item.progress !== progress) replace({ ...item, progress })
      })
    } catch (failure) {
      const delayMs = getRetryDelay(failure, retries)
      if (delayMs === null || !find(localId)) throw failure
      await pause(delayMs)
      if (!find(localId)) throw failure
      return uploadPatiently(localId, file, retries + 1)
    }
  }

  return {
    /** Gives the local ids of the new items. */
    enqueue(files: readonly File[]): string[] {
      const added = files.map((file): Item => {
        uploadCount += 1
        return { localId: `upload-${uploadCount}`, file, status: 'queued', progress: 0 }
      })
      show([...items, ...added])
      pump()
      return added.map(({ localId }) => localId)
    },
    retry(localId: string) {
      if (find(localId)?.status === 'error') uploadAgain(localId) // else a second click
    },
    uploadAgain,
    remove(localId: string) {
      keep((item) => item.localId !== localId)
      pump()
    },
    clear: () => keep(() => false),
    clearFinished: () => keep((item) => !isSettled(item)),
    /** Resolves with those of the items that are still there, once each is done, failed or removed. */
    whenSettled: (localIds: readonly string[]) =>
      new Promise<readonly Item[]>((resolve) => {
        const checkIfSettled = () => {
          const listed = items.filter((item) => localIds.includes(item.localId))
          if (!listed.every(isSettled)) return
          waiting.delete(checkIfSettled)
          resolve(listed)
        }
        waiting.add(checkIfSettled)
        checkIfSettled()
      }),
  }
}

const isSettled = ({ status }: UploadItem<unknown>) => status === 'done' || status === 'error'
