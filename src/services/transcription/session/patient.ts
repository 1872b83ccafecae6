import { describeFailure, ignoreFailure } from '../failures'
import type { Core } from './core'
import type { Sound } from './sound'

/** The remote party, for as long as one capture lasts. The session never waits for it. */
export function createPatient(core: Core, sound: Sound, context: AudioContext) {
  let heardTab: MediaStream | null | undefined
  let end = () => {}

  /** Asked each time the recording goes on: during a pause, the clinician may have shared another tab. */
  async function listen() {
    const { includeSystemAudio, patientAudio } = core.options
    const tab = patientAudio?.meetingTabStream() ?? null
    if (!includeSystemAudio || tab === heardTab) return
    end()
    heardTab = tab
    const input = core.platform.createPatientInput(context, tab)
    // What ends while it still opens is closed as soon as it is open.
    let isWanted = true
    end = () => void (isWanted = false)
    try {
      await input?.start()
      if (!input) return
      const endMix = sound.mixIn(input)
      if (isWanted) end = endMix
      else endMix()
    } catch (failure) {
      ignoreFailure(() => input?.stop())
      if (!isWanted) return
      console.warn('[tx] patient audio capture failed, continuing mic-only:', describeFailure(failure))
      core.emit('systemAudioUnavailable', undefined)
    }
  }

  return { listen, end: () => end() }
}

export type Patient = ReturnType<typeof createPatient>
