import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { diffWords } from '../../../src/utils/diff-words.ts'
import { plainWords } from '../../scripts/plain-words.ts'
import { loadSpeechReader } from './speech-reader.ts'

const SAID = `Good morning. What brings you in today? I have had a headache for three weeks. It is worse in the
  morning. Do you have any fever? No fever. But I am allergic to penicillin. Your blood pressure is 140 over 90.
  Please come back in two weeks.`

const WAV_HEADER_BYTES = 44

function recording(): Float32Array {
  const file = readFileSync('tests/spoken-visit.wav').subarray(WAV_HEADER_BYTES)
  return Float32Array.from({ length: file.length / 2 }, (_, index) => file.readInt16LE(index * 2) / 32_768)
}

const count = (text: string) => text.split(' ').filter(Boolean).length

test('of a recorded visit at most 6 % of the words are read wrong', async () => {
  const { read } = await loadSpeechReader()
  const said = plainWords(SAID)
  const changes = diffWords(said, plainWords(await read(recording())))
  const wrong = (type: string) => count(changes.map((run) => (run.type === type ? run.text : '')).join(' '))
  expect(Math.max(wrong('deleted'), wrong('inserted')) / count(said)).toBeLessThan(0.06)
})
