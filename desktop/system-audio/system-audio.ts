import type { Send } from '../bridge/send-to-page'
import type { CaptureProgram, RunCaptureProgram } from './capture-program'
import { createWarmUpWatch } from './warm-up-watch'

/** The page that asked for the sound. */
interface ListeningPage {
  isDestroyed(): boolean
  send: Send
}

interface SystemAudioDeps {
  platform: string
  runCaptureProgram: RunCaptureProgram
}

/** What a Mac plays, for the page that records a call. One capture at a time: a start ends the one before. */
export function createSystemAudioCapture({ platform, runCaptureProgram }: SystemAudioDeps) {
  let running: CaptureProgram | null = null
  let latestRequest = 0

  async function stop() {
    latestRequest += 1
    const ending = running
    running = null
    await ending?.stop()
  }

  async function start(page: ListeningPage, isRetry: boolean) {
    const stopped = stop()
    const request = latestRequest
    const isWanted = () => request === latestRequest
    await stopped
    if (!isWanted()) throw new Error('System audio capture was stopped before it began')

    const tell: Send = (channel, ...value) => {
      if (isWanted() && !page.isDestroyed()) page.send(channel, ...value)
    }
    const reportError = (message: string) => {
      console.error('[system-audio] capture error:', message)
      tell('system-audio:error', message)
    }
    const restart = () => {
      console.info(
        '[system-audio] only silence in first ~3s — respawning binary (likely permission just granted)',
      )
      // Fails only when the capture is no longer wanted.
      start(page, true).catch(() => {})
    }
    const staysSilent = isRetry ? () => false : createWarmUpWatch()
    running = runCaptureProgram({
      onChunk(chunk) {
        if (isWanted() && staysSilent(chunk)) restart()
        else tell('system-audio:data', chunk)
      },
      onError: reportError,
    })
    try {
      await running.started
      console.info(`[system-audio] loopback capture started${isRetry ? ' (warm-up retry)' : ''}`)
    } catch (failure) {
      if (!isRetry) throw failure
      // Nobody waits for a second try: the page believes that it hears.
      reportError(String(failure))
    }
  }

  return {
    startSystemAudioCapture: async (page: ListeningPage) => {
      if (platform !== 'darwin') throw new Error('System audio capture is only supported on macOS')
      await start(page, false)
    },
    stopSystemAudioCapture: stop,
  }
}
