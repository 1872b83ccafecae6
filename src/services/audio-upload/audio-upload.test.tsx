import { expect, inject, test } from 'vitest'
import { apiClient } from '@/config/backend/api'
import { audioUploadQueue, openAudioUploadQueue } from './audio-upload-queue'
import { putAudioPiece } from './put-audio-piece'

const services = inject('servicesAddress')

/** Changes what the local services do or hold. */
const control = (...operations: object[]) =>
  fetch(`${services}/__local`, { method: 'POST', body: JSON.stringify(operations) })

async function startVisit() {
  apiClient.defaults.baseURL = `${services}/api`
  await apiClient.post('auth/dev-login', { email: 'owner@demo.example', client_type: 'web' })
  const me = await apiClient.get('me')
  await control({ set: { path: `users/${me.data.data.id}`, value: { pipeline: 'prerecorded' } } })
  const visit = await apiClient.post('visits', { start_date: new Date().toISOString() })
  await apiClient.put(`visits/${visit.data.data.id}`, { status: 'in_progress', records_audio: true })
  return Number(visit.data.data.id)
}

async function sha256(bytes: BufferSource) {
  const digest = await crypto.subtle.digest('SHA-256', bytes)
  return Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0')).join('')
}

function recordNoise(queue: typeof audioUploadQueue, visitId: number, samples: number) {
  const captured = new Int16Array(samples).map(() => Math.random() * 65_536)
  const record = queue.record(visitId)
  for (let start = 0; start < samples; start += 800) record(captured.slice(start, start + 800).buffer, 50)
  return captured
}

test('recorded audio reaches the storage to the last byte, also when the page is reloaded', async () => {
  const visitId = await startVisit()
  await control({ rule: { on: 'PUT /storage/audio/*', lose: true } })
  const before = recordNoise(audioUploadQueue, visitId, 300_000)
  await audioUploadQueue.pump()

  window.dispatchEvent(new Event('pagehide'))
  audioUploadQueue.setAside()
  const queue = openAudioUploadQueue()
  expect([sessionStorage.length, queue.isRecording(visitId)]).toEqual([0, true])

  const after = recordNoise(queue, visitId, 200_000)
  const on = `POST /api/visits/${visitId}/audio/complete`
  await control({ rule: { on, status: 0, times: 0 } })
  queue.endRecording(visitId)
  await queue.pump()
  expect(queue.hasAudioToSend()).toBe(true)
  await control({ release: { on } })
  window.dispatchEvent(new Event('online'))
  await expect.poll(() => queue.hasAudioToSend()).toBe(false)

  const captured = Int16Array.from([...before, ...after])
  const uploads = await fetch(`${services}/__local/state/audio_uploads`)
  const stored = { held: captured.byteLength, sha256: await sha256(captured), state: 'complete' }
  expect(await uploads.json()).toContainEqual(expect.objectContaining(stored))
})

test.each([
  [308, { status: 'incomplete', confirmedBytes: 0 }],
  [412, { status: 'complete' }],
  [404, { status: 'expired' }],
  [410, { status: 'expired' }],
  [503, 'GCS refused an audio piece with 503'],
])('a storage that answers %i', async (status, result) => {
  const path = `/storage/audio/answers-${status}`
  await control({ rule: { on: `PUT ${path}`, status } })
  const piece = { bytes: new Uint8Array(10), offset: 100, uploadUrl: services + path }
  const answer = await putAudioPiece(piece).catch((error: Error) => error.message)
  expect(answer).toEqual(result)
})
