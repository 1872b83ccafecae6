import { expect, test } from 'vitest'
import { randomNumbers } from '@/config/testing/random-numbers'
import { assemble } from '../stretches'
import type { AudioDisk, DiskRecording } from './audio-disk'
import { openBrowserDisk } from './browser-disk'
import { createMemoryDisk } from './testing/memory-disk'

/** Two pages do a hundred things with one recording, in an order of chance. Gives all answers. */
async function use(disk: AudioDisk, seed: number) {
  const random = randomNumbers(seed)
  const answers: unknown[] = []
  let recording: DiskRecording = {
    id: `recording ${seed}`,
    visitId: 12,
    part: { status: 'finished' },
    pieceBytes: 1,
    lastAudioAt: 0,
    ended: false,
    stretches: [{ from: 0, to: 0 }],
    user: 'Ann',
    page: 'first',
  }
  for (let step = 0; step < 100; step += 1) {
    const { id, stretches } = recording
    const [page = '', other = ''] = random(4) === 0 ? ['second', 'first'] : ['first', 'second']
    const { from = 0, to = 0 } = stretches[0] ?? {}
    const bytes = new Uint8Array(random(3) * 10).fill(step)
    const next = {
      ...recording,
      page,
      stretches: [{ from: from + random(to - from + 1), to: to + bytes.length }],
    }
    const kind = random(12)
    if (kind === 0) await disk.remove(id, page)
    else if (kind < 4) {
      const pieces = await disk.take(id, { from: page, to: other, until: Infinity })
      answers.push(pieces === 'refused' ? pieces : assemble(stretches, pieces))
    } else answers.push(await disk.save(next, bytes.length > 0 ? { from: to, bytes } : null))
    const [saved] = await disk.recordings()
    answers.push(saved)
    // Half of the time nobody knows that it was removed.
    recording = saved ?? { ...recording, stretches: [{ from: random(2) === 0 ? from : to, to }] }
  }
  await disk.remove(recording.id, recording.page)
  return answers
}

test.each([1, 2, 3])('the disk of the other tests does what the browser does (seed %i)', async (seed) => {
  const disk = openBrowserDisk('audio')
  if (!disk) throw new Error('This browser keeps nothing')
  expect(await use(disk, seed)).toEqual(await use(createMemoryDisk().disk, seed))
})
