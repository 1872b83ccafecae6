/*
 * Drives `receiveAudio` directly through scripted requests, without a server. The steps of a row
 * are applied in order to one fresh upload, so each starts from the bytes that the earlier ones
 * left. After each step the status and the count of held bytes are compared, and at the end the
 * upload's SHA-256 with that of the audio it should hold.
 */
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { newAudioUpload, receiveAudio } from './audio-uploads.ts'

const PIECE = 262_144
/**
 * The cycle of 251 does not divide the piece size: the second piece starts with 262,144 % 251 =
 * 100, not 0, so a piece put in the wrong place changes the hash.
 */
const audio = Uint8Array.from({ length: PIECE * 2 + 100 }, (_, index) => index % 251)
const total = audio.length

/** Sends `audio[first..last]`; a third value claims another total than "not known yet". */
type Step = [header: string, first: number, end: number, status: number, held: number]

const all: Step = [`bytes 0-${total - 1}/${total}`, 0, total, 200, total]
const firstPiece: Step = [`bytes 0-${PIECE - 1}/*`, 0, PIECE, 308, PIECE]

test.each<[string, Step[]]>([
  ['one piece', [all]],
  [
    'three pieces, the last with the total',
    [
      firstPiece,
      [`bytes ${PIECE}-${PIECE * 2 - 1}/*`, PIECE, PIECE * 2, 308, PIECE * 2],
      [`bytes ${PIECE * 2}-${total - 1}/${total}`, PIECE * 2, total, 200, total],
    ],
  ],
  ['a piece sent again is taken once', [firstPiece, firstPiece, all]],
  ['a repeated end is fine', [all, all, ['bytes */*', 0, 0, 200, total]]],
  [
    'asking takes nothing',
    [['bytes */*', 0, 0, 308, 0], firstPiece, [`bytes */${total}`, 0, 0, 308, PIECE], all],
  ],
  [
    'an empty request with the total closes an upload that has everything',
    [
      firstPiece,
      [`bytes ${PIECE}-${PIECE * 2 - 1}/*`, PIECE, PIECE * 2, 308, PIECE * 2],
      [`bytes */${PIECE * 2}`, 0, 0, 200, PIECE * 2],
    ],
  ],
  ['a gap at the start takes nothing', [[`bytes ${PIECE}-${total - 1}/${total}`, PIECE, total, 308, 0]]],
  [
    'a gap later takes nothing, either',
    [firstPiece, [`bytes ${PIECE * 2}-${total - 1}/${total}`, PIECE * 2, total, 308, PIECE]],
  ],
  ['a body of another length', [[`bytes 0-${PIECE - 1}/*`, 0, PIECE - 1, 400, 0]]],
  ['a piece past the total', [['bytes 0-99/50', 0, 100, 400, 0]]],
  [
    'another total than before',
    [
      [`bytes 0-99/${total}`, 0, 100, 308, 100],
      ['bytes 100-199/200', 100, 200, 400, 100],
    ],
  ],
  ['an odd length before the end is known', [['bytes 0-99/*', 0, 100, 400, 0]]],
  ['a malformed header', [['bytes=0-99', 0, 100, 400, 0]]],
])('resumable audio: %s', (_, steps) => {
  const upload = newAudioUpload('a1')
  for (const [header, first, end, status, held] of steps) {
    // The header stands on both sides so that a failure shows which step it was.
    expect([header, receiveAudio(upload, header, audio.subarray(first, end))]).toEqual([header, status])
    expect(upload.held).toBe(held)
  }
  // When nothing was taken, this expects the hash of empty input.
  expect(upload.sha256).toBe(createHash('sha256').update(audio.subarray(0, upload.held)).digest('hex'))
})
