import { createServer } from 'node:http'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import type { UploadErrorCode } from '@/services/file-upload'
import {
  attachmentDrafts,
  clearChatAttachments,
  forgetAttachments,
  moveChatAttachments,
  openAttachmentDraft,
  retryAttachment,
  setAttachmentsHeld,
  withdrawAttachments,
} from './attachment-drafts'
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
beforeEach(clearChatAttachments)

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

test('all files of a new chat ask for it once, and go on when it has got its number', async () => {
  answerUploads()
  const getChatId = vi.fn(() => Promise.resolve(7))
  const draft = openAttachmentDraft('new:general', { getChatId, savePatientId: null })
  const added = draft.queue.enqueue([text('a.txt'), text('b.txt')])
  moveChatAttachments('new:general', 'chat:7')
  const uploaded = await draft.queue.whenSettled(added)

  expect(uploaded.map(({ status }) => status)).toEqual(['done', 'done'])
  expect(getChatId).toHaveBeenCalledOnce()
  expect([...attachmentDrafts.getState().byKey]).toEqual([['chat:7', draft]])

  setAttachmentsHeld(uploaded, true)
  expect(draft.state.getState().sentIds).toEqual(new Set(added))
  forgetAttachments(uploaded)
  expect(attachmentDrafts.getState().byKey.size).toBe(0)
})

test('a chat that could not be made is asked for again with the next try', async () => {
  answerUploads()
  const getChatId = vi.fn(() => Promise.resolve<number | null>(7)).mockResolvedValueOnce(null)
  const draft = openAttachmentDraft('new:general', { getChatId, savePatientId: null })
  const [id = ''] = draft.queue.enqueue([text('a.txt')])
  expect(await draft.queue.whenSettled([id])).toMatchObject([{ error: { code: 'upload_failed' } }])
  retryAttachment(id)
  expect(await draft.queue.whenSettled([id])).toMatchObject([{ status: 'done' }])
})

test.each(['while it is uploaded', 'afterwards'])(
  'a file that is taken back %s does not stay with the patient, a sent one does',
  async (moment) => {
    const sent = answerUploads()
    const discarded = () => sent.filter(({ on }) => on.endsWith('/discard')).map(({ on }) => on)
    const draft = openAttachmentDraft('new:3', { getChatId: () => Promise.resolve(7), savePatientId: 3 })
    const [sentId = '', takenBackId = ''] = draft.queue.enqueue([text('a.txt'), text('b.txt')])
    if (moment === 'afterwards') await draft.queue.whenSettled([sentId, takenBackId])
    withdrawAttachments([{ localId: takenBackId }])
    await draft.queue.whenSettled([sentId])
    forgetAttachments([{ localId: sentId }])
    await expect.poll(discarded).toHaveLength(1)
    expect(discarded()).toEqual(['POST patients/3/files/file-2/discard'])
  },
)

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
