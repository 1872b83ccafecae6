import { AxiosError, AxiosHeaders } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createUploadQueue } from './upload-queue'

beforeEach(() => void vi.useFakeTimers({ now: 0 }))
afterEach(() => void vi.useRealTimers())

const settled = () => vi.advanceTimersByTimeAsync(0)
const filesNamed = (...names: string[]) => names.map((name) => new File([name], name))

function refusal(status: number, retryAfter?: string) {
  const config = { headers: new AxiosHeaders() }
  const headers = new AxiosHeaders(retryAfter === undefined ? {} : { 'retry-after': retryAfter })
  return new AxiosError('Refused', undefined, config, null, {
    status,
    statusText: '',
    headers,
    config,
    data: {},
  })
}

/** A queue whose uploads end when the test says so. */
function startQueue() {
  const started: string[] = []
  const ends = new Map<string, { succeed: () => void; fail: (failure: unknown) => void }>()
  const outcomes: string[] = []
  const queue = createUploadQueue({
    uploadFile: (file) => {
      started.push(file.name)
      return new Promise<string>((resolve, reject) => {
        ends.set(file.name, { succeed: () => resolve(file.name), fail: reject })
      })
    },
    onUploaded: (name) => outcomes.push(`${name} uploaded`),
    onOrphaned: (name) => outcomes.push(`${name} orphaned`),
  })
  const end = async (name: string, failure?: unknown) => {
    if (failure) ends.get(name)?.fail(failure)
    else ends.get(name)?.succeed()
    await settled()
  }
  return { queue, started, outcomes, end }
}

test('ten files go four at a time and in their order', async () => {
  const { queue, started, end } = startQueue()
  const names = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '10']
  const all = queue.whenSettled(queue.enqueue(filesNamed(...names)))
  expect(started).toEqual(['1', '2', '3', '4'])
  await end('3')
  await end('1', new Error('The line broke'))
  expect(started).toEqual(['1', '2', '3', '4', '5', '6'])
  for (const name of names) await end(name)
  expect(started).toEqual(names)
  const statuses = (await all).map(({ file, status }) => `${file.name} ${status}`)
  expect(statuses).toEqual(['1 error', ...names.slice(1).map((name) => `${name} done`)])
})

test.each([
  { failure: refusal(429), waits: [2, 4, 8, 16, 32], code: 'upload_failed' },
  { failure: refusal(429, '7'), waits: [7, 7, 7, 7, 7], code: 'upload_failed' },
  { failure: refusal(429, '120'), waits: [60, 60, 60, 60, 60], code: 'upload_failed' },
  { failure: refusal(500), waits: [], code: 'upload_failed' },
  { failure: refusal(422), waits: [], code: 'unsupported_file' },
])('after $failure.status the next tries follow after $waits seconds', async ({ failure, waits, code }) => {
  const triedAt: number[] = []
  const queue = createUploadQueue({
    uploadFile: async () => {
      triedAt.push(Date.now() / 1_000)
      throw failure
    },
  })
  const end = queue.whenSettled(queue.enqueue(filesNamed('labs.pdf')))
  await vi.runAllTimersAsync()
  expect(triedAt.slice(1).map((at, tries) => at - (triedAt[tries] ?? 0))).toEqual(waits)
  expect(await end).toMatchObject([{ status: 'error', error: { code } }])
})

test('a file that is removed while it uploads makes room and belongs to nobody', async () => {
  const { queue, started, outcomes, end } = startQueue()
  const [first = ''] = queue.enqueue(filesNamed('1', '2', '3', '4', '5'))
  queue.remove(first)
  expect(started).toEqual(['1', '2', '3', '4', '5'])
  await end('1')
  await end('2')
  expect(outcomes).toEqual(['1 orphaned', '2 uploaded'])
})

test('a file that is removed while it waits for another try is not uploaded after all', async () => {
  const { queue, started, end } = startQueue()
  const [id = ''] = queue.enqueue(filesNamed('1'))
  await end('1', refusal(429))
  queue.remove(id)
  await vi.runAllTimersAsync()
  expect(started).toEqual(['1'])
})

test('a second click on Retry starts nothing', async () => {
  const { queue, started, end } = startQueue()
  const [id = ''] = queue.enqueue(filesNamed('1'))
  await end('1', refusal(500))
  queue.retry(id)
  queue.retry(id)
  expect(started).toEqual(['1', '1'])
})
