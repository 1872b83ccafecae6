// What a Mac plays, as the shell gets it: 16-bit samples without end. While a call goes on, the patient hums one tone.
import { existsSync } from 'node:fs'
import { join } from 'node:path'

const SAMPLE_RATE = 16_000
const PATIENT_HERTZ = 1_700

const beganAt = Date.now()
let written = 0

// The pipe to the shell holds about two seconds of such small pieces. A Mac plays on: what finds no place there is lost.
setInterval(() => {
  const due = Math.round(((Date.now() - beganAt) / 1_000) * SAMPLE_RATE)
  const isCallOn = existsSync(join(process.env.DESKTOP_CALLS ?? '', 'sound'))
  const samples = Int16Array.from({ length: due - written }, (_, index) =>
    isCallOn ? Math.sin((2 * Math.PI * PATIENT_HERTZ * (written + index)) / SAMPLE_RATE) * 8_000 : 0,
  )
  written = due
  if (process.stdout.writableLength === 0) process.stdout.write(new Uint8Array(samples.buffer))
}, 10)
