/*
 * Runs the real upload queue against a demo server and compares what the server stored with what
 * was recorded. Noise goes in through `recordNoise`, `pump` sends it, and rules added to the
 * demo's world make chosen requests fail on the way. Lengths and hashes from `storedParts` are
 * then held against the captured bytes. All tests share one server, one API client and one queue,
 * so each starts a visit of its own and looks only at that visit's parts.
 */
import { createHash, randomBytes, randomInt } from 'node:crypto'
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { apiClient } from '@/config/backend/api'
import { audioUploadQueue } from '@/services/audio-upload'
import { openBearerSession } from './core/people/sessions.ts'
import { startDemo } from './test-people.ts'

const PIECE_BYTES = 262_144
const SAMPLES_A_MS = 16

let demo: Awaited<ReturnType<typeof startDemo>>
beforeAll(async () => {
  demo = await startDemo()
  // The origin is known only once the demo runs, so the client that the queue shares with these
  // tests is pointed at it here.
  apiClient.defaults.baseURL = `${demo.world.origin}/api`
  const owner = demo.world.collection('users').all()[0]
  if (!owner) throw new Error('Nobody is there')
  owner.pipeline = 'prerecorded'
  apiClient.defaults.headers.common.Authorization = `Bearer ${openBearerSession(demo.world, owner.id)}`
})
afterAll(() => demo.close())

/** A request without an answer is given up when the test says so, not after minutes. */
function holdLimits() {
  const limits: AbortController[] = []
  // Replaces every timeout signal made during the test with one that fires only when the returned
  // function is called. That function aborts all signals handed out so far, also those of requests
  // that have long been answered.
  const held = vi.spyOn(AbortSignal, 'timeout').mockImplementation(() => {
    const limit = new AbortController()
    limits.push(limit)
    return limit.signal
  })
  // Without this the later tests would go on with timeouts that never fire.
  onTestFinished(() => held.mockRestore())
  return () => limits.forEach((limit) => limit.abort())
}

async function startVisit() {
  const { data } = await apiClient.post('visits', { start_date: new Date().toISOString() })
  await apiClient.put(`visits/${data.data.id}`, { status: 'in_progress', records_audio: true })
  return Number(data.data.id)
}

/** Records noise until the captured audio is as long as wanted. Gives the audio of all calls so far. */
function recordNoise(visitId: number) {
  const record = audioUploadQueue.record(visitId)
  const captured: Buffer[] = []
  return (bytes: number) => {
    for (let left = bytes; left > 0;) {
      // A sample has two bytes, so `left` must be even or the count would not be whole. Chunks
      // last 50 to 59 ms, that is 1,600 to 1,888 bytes; the last is cut to what is left, so 1,000
      // bytes are a single chunk of 500 samples.
      const samples = Math.min(left / 2, randomInt(50, 60) * SAMPLES_A_MS)
      const chunk = randomBytes(samples * 2)
      captured.push(chunk)
      // The copy has an ArrayBuffer of exactly the chunk's length, and the bytes kept for
      // comparison stay separate from those that the queue gets.
      record(new Uint8Array(chunk).buffer, samples / SAMPLES_A_MS)
      left -= chunk.length
    }
    return Buffer.concat(captured)
  }
}

const sha256 = (bytes: Uint8Array) => createHash('sha256').update(bytes).digest('hex')

/** What the storage got of a visit: length and SHA-256 of each part, in their order. */
function storedParts(visitId: number) {
  const { world } = demo
  // A part whose upload is missing shows up with length 0, so the comparison fails instead of this
  // function throwing.
  return world
    .collection('audio_parts')
    .filter((part) => part.visit_id === visitId)
    .map(({ upload_id }) => world.collection('audio_uploads').get(upload_id))
    .map((upload) => ({ length: upload?.held ?? 0, sha256: upload?.sha256 }))
}

/** The captured audio, cut where the stored one is. */
function cutLike(parts: { length: number }[], captured: Uint8Array) {
  let offset = 0
  return parts.map(({ length }) => {
    // The start is read before the assignment in the second argument moves `offset`, so parts of
    // 262,144 and 524,288 bytes are cut at 0 to 262,144 and 262,144 to 786,432.
    const part = captured.subarray(offset, (offset += length))
    return { length, sha256: sha256(part) }
  })
}

async function endVisit(visitId: number) {
  await apiClient.put(`visits/${visitId}`, { status: 'completed', duration: 30 })
  await sendRest(visitId)
}

async function sendRest(visitId: number) {
  audioUploadQueue.endRecording(visitId)
  // One pump may end in a fault and leave audio behind, hence the loop. The limit lets a queue
  // that never empties fail in the assertions instead of hanging the test.
  for (let tries = 0; audioUploadQueue.hasAudioToSend() && tries < 20; tries += 1)
    await audioUploadQueue.pump()
}

const PUT_PIECE = 'PUT /storage/audio/*'
const OPEN_PART = 'POST /api/visits/*/audio/parts'

test('the stored audio equals the captured one, whatever fails on the way', async () => {
  const { log, rules } = demo.world
  const giveUp = holdLimits()
  const visitId = await startVisit()
  const capture = recordNoise(visitId)
  // Nothing is captured by this test yet; these rounds are about opening the part.
  for (const fault of [{ status: 0 }, { status: 500 }, { lose: true }]) {
    rules.add({ on: OPEN_PART, ...fault })
    await audioUploadQueue.pump()
  }
  for (const fault of [{ status: 503 }, { status: 0 }, { lose: true }, { hold: true }, { status: 429 }]) {
    rules.add({ on: PUT_PIECE, ...fault })
    // More than a full piece each time, by an even and random number of bytes, so what is left
    // over from one round carries into the next.
    capture(PIECE_BYTES + randomInt(10_000) * 2)
    const sent = audioUploadQueue.pump()
    if ('hold' in fault) {
      // Waits until the server has logged the piece as unanswered. Giving up sooner could abort
      // the request before it arrived, and then no held piece would be there to release.
      const piece = { on: expect.stringContaining('PUT /storage/audio/'), status: null }
      await expect.poll(() => log.last()).toMatchObject(piece)
      giveUp()
    }
    await sent
  }
  const captured = capture(1_000)
  await audioUploadQueue.pump()
  rules.release() // the piece that was given up arrives after all
  for (const on of [PUT_PIECE, `${OPEN_PART}/*/finish`, 'POST /api/visits/*/audio/complete']) {
    rules.add({ on, lose: true })
  }
  await endVisit(visitId)
  // No rule is left over, so every planned fault did strike.
  expect(rules.all()).toEqual([])
  // A single part holds everything: neither the repeated openings nor the repeated pieces left a
  // second one or doubled any bytes.
  expect(storedParts(visitId)).toEqual([{ length: captured.length, sha256: sha256(captured) }])
  expect(demo.world.collection('visits').get(visitId)?.transcription_status).toBe('processing')
})

test.each([404, 410, 412])('audio goes on in another part when its address answers %i', async (status) => {
  const visitId = await startVisit()
  const refused: number[] = []
  // The listener is added for this test only; what `onAudioRefused` returns is run when the test
  // finishes.
  onTestFinished(audioUploadQueue.onAudioRefused((visit) => void refused.push(visit)))
  const capture = recordNoise(visitId)

  capture(PIECE_BYTES)
  await audioUploadQueue.pump()
  demo.world.rules.add({ on: PUT_PIECE, status })
  capture(PIECE_BYTES)
  await audioUploadQueue.pump()
  expect(refused).toEqual([visitId])

  // The result covers all three captures, 3 × 262,144 + 500 bytes, not just this one.
  const captured = capture(PIECE_BYTES + 500)
  await audioUploadQueue.pump()
  demo.world.rules.add({ on: PUT_PIECE, status })
  await endVisit(visitId)
  const parts = storedParts(visitId)
  // The first part keeps the piece sent before the refusal. The second takes the refused piece and
  // the one after it. The last 500 bytes wait for the end, are refused there as well and open a
  // third part.
  expect(parts.map(({ length }) => length)).toEqual([PIECE_BYTES, 2 * PIECE_BYTES, 500])
  expect(parts).toEqual(cutLike(parts, captured))
  // The refusal after the end of the recording is not reported again.
  expect(refused).toEqual([visitId])
})

test('audio that was recorded without a connection is taken after the end, though another device had sent all of its own', async () => {
  const visitId = await startVisit()
  const before = recordNoise(visitId)(1_000)
  audioUploadQueue.endRecording(visitId)
  await audioUploadQueue.pump()

  // A second recorder for the same visit, started after the first was ended and sent, so its audio
  // is expected as a part of its own.
  const after = recordNoise(visitId)(1_000)
  await audioUploadQueue.announce(visitId)
  await endVisit(visitId)
  const parts = [before, after].map((captured) => ({ length: captured.length, sha256: sha256(captured) }))
  expect(storedParts(visitId)).toEqual(parts)
})

test('a device that comes back and sends the rest of its audio does not end that of the device which records by now', async () => {
  const visitId = await startVisit()
  const record = recordNoise(visitId)
  record(PIECE_BYTES)
  await audioUploadQueue.pump()
  // Called directly instead of through the queue, as another device would, while this one is still
  // recording.
  await apiClient.post(`visits/${visitId}/audio/complete`)

  const captured = record(1_000)
  await audioUploadQueue.announce(visitId)
  await apiClient.put(`visits/${visitId}`, { status: 'completed' })
  // The last 1,000 bytes are announced but not sent, so the completed visit must still wait for
  // them.
  expect(demo.world.collection('visits').get(visitId)?.transcription_status).toBe('uploading')
  await sendRest(visitId)
  expect(storedParts(visitId)).toEqual([{ length: captured.length, sha256: sha256(captured) }])
})
