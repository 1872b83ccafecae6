import { afterEach, expect, test } from 'vitest'
import { getAtRisk, setAudioUploadPending, setSessionMode, setTypedTextPending } from './session-state'

afterEach(() => {
  setSessionMode('idle')
  setAudioUploadPending(false)
  setTypedTextPending(false)
})

test.each([
  ['idle', false, false, null, null],
  ['idle', false, true, 'typed text', 'typed text'],
  ['idle', true, true, 'upload', 'upload'],
  ['starting', false, false, 'recording', 'recording'],
  ['active', true, false, 'recording', 'recording'],
  ['paused', false, false, 'recording', null],
  ['paused', true, false, 'recording', 'upload'],
  ['paused', false, true, 'recording', 'typed text'],
] as const)(
  'session %s, audio to send %s, text to save %s: quitting would take %s, an update %s',
  (mode, isUploading, isTyping, byQuitting, byUpdate) => {
    setSessionMode(mode)
    setAudioUploadPending(isUploading)
    setTypedTextPending(isTyping)
    expect([getAtRisk(), getAtRisk({ keepsPausedSession: true })]).toEqual([byQuitting, byUpdate])
  },
)
