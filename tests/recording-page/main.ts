/*
 * Puts the transcription engine and the measuring helpers on the page's global object, where code
 * that a test runs inside the page can reach them.
 */
import { transcriptionEngine } from '@/services/transcription'
import { captureOnly } from './capture-only'
import { noteChunkDelays } from './chunk-delays'
import { moveOnly } from './move-only'

const record = (token: string) => transcriptionEngine.start({ getToken: () => Promise.resolve(token) })

const tools = { captureOnly, moveOnly, noteChunkDelays, record, transcriptionEngine }

declare global {
  /** What tests and benchmarks reach from outside the page. */
  var recordingPage: typeof tools
}

// Comes last, since its presence is the sign that the page is ready.
globalThis.recordingPage = tools
