import { pause } from '@/utils/waiting'
import { describeFailure, ignoreFailure } from '../failures'
import type { Core } from './core'
import type { Sound } from './sound'

/** A device that has just taken another's place needs a moment. */
const HEAR_AGAIN_AFTER_MS = 1_000

/** The remote party, for as long as one capture lasts. The session never waits for it. */
export function createPatient(core: Core, sound: Sound, context: AudioContext) {
  /** Undefined while nobody is heard, so that the next look tries again. */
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
    let endMix = () => {}
    end = () => {
      isWanted = false
      endMix()
    }
    async function hearAgain() {
      await pause(HEAR_AGAIN_AFTER_MS, core.platform.clock)
      if (!isWanted) return
      heardTab = undefined
      await listen()
    }
    try {
      await input?.start(() => void hearAgain())
      if (!input) return
      endMix = sound.mixIn(input)
      if (!isWanted) endMix()
    } catch (failure) {
      ignoreFailure(() => input?.stop())
      if (!isWanted) return
      heardTab = undefined
      console.warn('[tx] patient audio capture failed, continuing mic-only:', describeFailure(failure))
      core.emit('systemAudioUnavailable', undefined)
    }
  }

  return { listen, end: () => end() }
}

export type Patient = ReturnType<typeof createPatient>
