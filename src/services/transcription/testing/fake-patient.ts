import { standIn } from '@/config/testing/stand-in'
import { createPatientAudioMixer } from '../patient-audio/mixer'

const SAMPLES = 800

/** The remote party of a call, in one tab after the other. */
export class FakePatient {
  /** Raised instead of letting the page hear a tab. */
  refusal: Error | null = null
  #tab: MediaStream | null = null
  #heard = new Map<MediaStream, ReturnType<typeof createPatientAudioMixer>>()

  meetingTabStream = () => this.#tab

  shareTab() {
    this.#tab = standIn<MediaStream>({})
  }

  createInput = (_context: AudioContext, tab: MediaStream | null) => {
    if (!tab) return null
    const mixer = createPatientAudioMixer()
    return {
      ...mixer,
      start: () => {
        if (this.refusal) return Promise.reject(this.refusal)
        this.#heard.set(tab, mixer)
        return Promise.resolve()
      },
      stop: () => Promise.resolve(void this.#heard.delete(tab)),
    }
  }

  /** Each number is a chunk of 50 ms that holds just this sample, in the tab that is shared now. */
  say(...samples: number[]) {
    const mixer = this.#tab && this.#heard.get(this.#tab)
    for (const sample of samples) mixer?.pushSamples(new Int16Array(SAMPLES).fill(sample))
  }

  get openTabs() {
    return this.#heard.size
  }
}
