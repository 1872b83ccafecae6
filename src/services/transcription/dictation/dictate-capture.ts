import { INT16_FULL_SCALE, peakOfPcm16 } from '../audio/pcm'
import type { LanguageCode } from '@desktop/languages'
import { browserPlatform } from '../platform'
import { createDictateLine } from './dictate-line'
import { type DictatePlatform, openDictateMicrophone } from './dictate-microphone'
import { createDictateTranscript } from './dictate-transcript'
import { dictateStreamSettings, type DictateSetup } from './dictate-stream-settings'

export interface DictateCaptureOptions {
  getToken: () => Promise<string>
  setup: Promise<DictateSetup>
  /** With every chunk: the loudest sample, and the level for a display, both 0 to 1. */
  onLevel: (peak: number, level: number) => void
  platform?: DictatePlatform
}

export interface Dictation {
  text: string
  language: LanguageCode | null
  /** False when some of what was said has no words. */
  isWhole: boolean
}

export type DictateCaptureSession = ReturnType<typeof createDictateCaptureSession>

/** Hears one dictation. Speaking may begin at once: what comes before the speech service listens waits for it. */
export function createDictateCaptureSession(options: DictateCaptureOptions) {
  const { getToken, setup, onLevel, platform = browserPlatform } = options
  let fixedLanguage: LanguageCode | null = null
  const transcript = createDictateTranscript(() => fixedLanguage)

  async function getStreamSettings() {
    const { language, keyterms } = await setup
    fixedLanguage = language
    return dictateStreamSettings({ language, keyterms })
  }
  const line = createDictateLine(platform, { getToken, getStreamSettings }, transcript)
  const microphone = openDictateMicrophone(platform, (chunk, level) => {
    onLevel(peakOfPcm16(chunk) / INT16_FULL_SCALE, level)
    line.hear(chunk)
  })
  // The end of the dictation tells of a microphone that failed.
  microphone.opened.catch(() => {})

  function close() {
    microphone.close()
    line.close()
  }

  return {
    /** Rejects when nothing could be heard at all. */
    async stop(): Promise<Dictation> {
      try {
        await microphone.opened
        await microphone.finish()
        const isHeard = await line.finish().catch((failure: unknown) => {
          if (!transcript.hasWords()) throw failure
          return false
        })
        const isWhole = isHeard && !microphone.wasLost()
        return { text: transcript.text(), language: transcript.language(), isWhole }
      } finally {
        close()
      }
    },
    abort: close,
    hasWords: transcript.hasWords,
  }
}
