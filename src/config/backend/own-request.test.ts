import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { apiClient, isApiClientError } from './api'
import { ownRequest } from './own-request'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const never = () => new Promise<never>(() => {})

test('a request without an answer fails after 30 seconds, is called off, and takes no further step', async () => {
  const sent: { signal?: { aborted?: boolean } }[] = []
  const ask = (path: string) =>
    apiClient.post(path, undefined, {
      adapter: (config) => {
        sent.push(config)
        return never()
      },
    })
  let goOn = () => {}
  const late = new Promise<void>((resolve) => (goOn = resolve))
  const saving = ownRequest(async (step) => {
    await Promise.race([step(() => ask('visits')), late])
    await step(() => ask('notes'))
  })
  const failure = saving.catch((error: unknown) => error)
  await vi.advanceTimersByTimeAsync(29_000)
  expect(sent.map(({ signal }) => signal?.aborted)).toEqual([false])
  await vi.advanceTimersByTimeAsync(1_000)
  goOn()
  expect(await failure).toSatisfy((error) => isApiClientError(error) && !error.response)
  expect(sent.map(({ signal }) => signal?.aborted)).toEqual([true])
})

test('a request of which something arrives again and again is not called off', async () => {
  const send = (everySeconds: number) =>
    ownRequest(() =>
      apiClient.put('visits/1', undefined, {
        async adapter(config) {
          for (let piece = 0; piece < 5; piece += 1) {
            await new Promise((resolve) => setTimeout(resolve, everySeconds * 1_000))
            config.onUploadProgress?.({ loaded: piece, bytes: 1, lengthComputable: false })
          }
          return { status: 200, statusText: '', headers: {}, data: {}, config }
        },
      }),
    ).then(
      () => 'saved',
      () => 'called off',
    )
  const outcomes = Promise.all([send(29), send(31)])
  await vi.advanceTimersByTimeAsync(200_000)
  expect(await outcomes).toEqual(['saved', 'called off'])
})

test('an upload may take longer', async () => {
  const upload = () => new Promise((resolve) => setTimeout(resolve, 600_000, 'done'))
  const sending = ownRequest(upload, { hasOwnLimit: true })
  await vi.advanceTimersByTimeAsync(600_000)
  expect(await sending).toBe('done')
})
