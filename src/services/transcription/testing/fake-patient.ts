import { standIn } from '@/config/testing/stand-in'
import type { FakeMicrophone } from './fake-microphone'

/** The remote party of a call, in one tab after the other. */
export class FakePatient {
  /** Raised instead of letting the page hear a tab. */
  refusal: Error | null = null
  #tab: MediaStream | null = null
  /** What each tab still has to say. */
  #heard = new Map<MediaStream, number[]>()
  /** What takes the sound away though the call goes on. */
  lose = () => {}

  constructor(readonly microphone: FakeMicrophone) {}

  meetingTabStream = () => this.#tab

  shareTab() {
    this.#tab = standIn<MediaStream>({})
  }

  createInput = (_context: AudioContext, tab: MediaStream | null) => {
    if (!tab) return null
    const words: number[] = []
    let leave = () => {}
    return {
      start: (onLost: () => void) => {
        if (this.refusal) return Promise.reject(this.refusal)
        this.#heard.set(tab, words)
        this.lose = () => {
          this.#heard.delete(tab)
          onLost()
        }
        return Promise.resolve()
      },
      stop: () => {
        leave()
        return Promise.resolve(void this.#heard.delete(tab))
      },
      joinMicrophone: (microphone: AudioNode) => {
        leave()
        leave = this.microphone.join(microphone, words)
      },
      lastPatientLevel: () => 0,
    }
  }

  /** Each number is a chunk of 50 ms that holds just this sample, in the tab that is shared now. */
  say(...samples: number[]) {
    if (this.#tab) this.#heard.get(this.#tab)?.push(...samples)
  }

  get openTabs() {
    return this.#heard.size
  }
}
