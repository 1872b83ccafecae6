import { spawn } from 'node:child_process'
import { splitIntoChunks } from './split-into-chunks'

/** The program that hears all that a Mac plays. Until it is ended, it writes 16,000 mono samples a second, 16 bits each. */
export const CAPTURE_PROGRAM = 'system-audio-capture'

/** A tenth of a second. */
const CHUNK_BYTES = 1_600 * 2
/** One that does not end when asked is ended by force. */
const END_LIMIT_MS = 2_000

export interface CaptureListener {
  onChunk: (pcm: Uint8Array) => void
  /** Only after a successful start. */
  onError: (message: string) => void
}

export interface CaptureProgram {
  /** Settled when sound flows, even if silent. Fails when the program cannot run or ends before. */
  started: Promise<void>
  /** Settled when the program has ended. */
  stop: () => Promise<void>
}

export type RunCaptureProgram = (listener: CaptureListener) => CaptureProgram

export const captureProgramAt =
  (file: string): RunCaptureProgram =>
  ({ onChunk, onError }) => {
    const child = spawn(file, { stdio: ['ignore', 'pipe', 'pipe'] })
    let isFlowing = false
    let isStopped = false
    let complaint = 'System audio capture ended'
    child.stderr.setEncoding('utf8').on('data', (text: string) => void (complaint = text.trim()))

    const ended = new Promise<void>((resolve) => void child.once('close', () => resolve()))
    const started = new Promise<void>((resolve, reject) => {
      child.stdout.once('data', () => {
        isFlowing = true
        resolve()
      })
      child.once('error', reject)
      // Later than its exit: by now it has said all that it had to say.
      child.once('close', () => {
        if (!isFlowing) reject(new Error(complaint))
        else if (!isStopped) onError(complaint)
      })
    })
    child.stdout.on('data', splitIntoChunks(CHUNK_BYTES, onChunk))

    return {
      started,
      async stop() {
        isStopped = true
        child.kill()
        const force = setTimeout(() => child.kill('SIGKILL'), END_LIMIT_MS)
        await ended
        clearTimeout(force)
      },
    }
  }
