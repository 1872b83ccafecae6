import { createServer } from 'node:http'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import type { UploadErrorCode } from '@/services/file-upload'
import { AttachmentDraft } from './attachment-draft'
import { sendHoldOf, type ChatAttachmentItem } from './attachment-item'
import { getAttachLimitsHint } from './attachment-limits'

const storage = createServer((request, answer) => void request.resume().on('end', () => answer.end()))
let storageAddress = ''
beforeAll(async () => {
  await new Promise<void>((resolve) => void storage.listen(0, '127.0.0.1', resolve))
  const address = storage.address()
  if (address && typeof address === 'object') storageAddress = `http://127.0.0.1:${address.port}`
})
afterAll(() => void storage.close())

const text = (name: string) => new File(['Potassium 4.1'], name)

const SAVED_FILE = {
  id: 'file',
  state: 'processing',
  mime_type: 'text/plain',
  name: 'a.txt',
  size_bytes: 13,
  uploaded_at: '2026-12-30T10:00:00Z',
}

/** Storage for every file, and a patient who takes them all. */
function answerUploads() {
  let slots = 0
  return fakeBackend(({ on }) => {
    if (on.endsWith('/files')) return { data: SAVED_FILE }
    if (!on.endsWith('upload-slots')) return {}
    slots += 1
    const slot = { expires_at: '', headers: {}, method: 'PUT', object_key: '', upload_id: `file-${slots}` }
    return { data: { ...slot, url: storageAddress } }
  })
}

test('a chat that could not be made is asked for again with the next try', async () => {
  answerUploads()
  const getChatId = vi.fn(() => Promise.resolve<number | null>(7)).mockResolvedValueOnce(null)
  const draft = new AttachmentDraft(getChatId)
  const [id = ''] = draft.add([text('a.txt')], null)
  expect(await draft.queue.whenSettled([id])).toMatchObject([{ error: { code: 'upload_failed' } }])
  draft.queue.retry(id)
  expect(await draft.queue.whenSettled([id])).toMatchObject([{ status: 'done' }])
})

test('files that the storage has thrown away are uploaded again', async () => {
  answerUploads()
  const draft = new AttachmentDraft(() => Promise.resolve(7))
  const [id = ''] = draft.add([text('a.txt')], null)
  expect(await draft.queue.whenSettled([id])).toMatchObject([{ result: { uploadId: 'file-1' } }])
  draft.uploadAgain([{ localId: id }])
  expect(await draft.queue.whenSettled([id])).toMatchObject([{ result: { uploadId: 'file-2' } }])
})

test.each(['while it is uploaded', 'afterwards'])(
  'a file that is taken back %s does not stay with the patient, a sent one does',
  async (moment) => {
    const sent = answerUploads()
    const discarded = () => sent.filter(({ on }) => on.endsWith('/discard')).map(({ on }) => on)
    const draft = new AttachmentDraft(() => Promise.resolve(7))
    const [sentId = '', takenBackId = ''] = draft.add([text('a.txt'), text('b.txt')], 3)
    if (moment === 'afterwards') await draft.queue.whenSettled([sentId, takenBackId])
    draft.withdraw([{ localId: takenBackId }])
    await draft.queue.whenSettled([sentId])
    draft.forget([{ localId: sentId }])
    await expect.poll(discarded).toHaveLength(1)
    expect(discarded()).toEqual(['POST patients/3/files/file-2/discard'])
  },
)

test('that some files were left out is said until their message goes, also when it comes back', () => {
  const draft = new AttachmentDraft(() => Promise.resolve(7))
  draft.state.setState({ refusedLimit: 10 })
  for (const isHeld of [true, false]) {
    draft.setHeld([], isHeld)
    expect(draft.state.getState().refusedLimit).toBeNull()
  }
})

const item = (status: ChatAttachmentItem['status'], code?: UploadErrorCode): ChatAttachmentItem => ({
  localId: status,
  name: 'a.txt',
  status,
  progress: 0,
  saveToPatient: false,
  error: code && { code },
})

test.each([
  { items: [], hold: null },
  { items: [item('done')], hold: null },
  { items: [item('done'), item('queued')], hold: 'uploading' },
  { items: [item('uploading'), item('error', 'upload_failed')], hold: 'failed' },
  { items: [item('error', 'upload_too_large'), item('error', 'upload_failed')], hold: 'failed' },
  { items: [item('error', 'upload_too_large')], hold: 'overLimit' },
])('the files hold their message: $hold', ({ items, hold }) => {
  expect(sendHoldOf(items)).toBe(hold)
})

test.each([
  [25, 1000, 'Up to 25 MB and 1,000 pages per file'],
  [25, null, 'Up to 25 MB per file'],
  [null, 500, 'Up to 500 pages per file'],
  [null, null, undefined],
])('the limits of %j MB and %j pages are told', (megabytesPerFile, pagesPerFile, hint) => {
  expect(getAttachLimitsHint({ megabytesPerFile, pagesPerFile })).toBe(hint)
})
