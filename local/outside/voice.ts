const SAMPLE_RATE = 16_000
const SYLLABLE_S = 0.24
const PHRASE_S = 3.2
const PAUSE_S = 0.45

/** Resonances of five vowels, in hertz. */
const VOWELS = [
  [730, 1090],
  [530, 1840],
  [270, 2290],
  [570, 840],
  [300, 870],
]

/** Speech-like sound as a WAV file: a humming voice that changes its vowel with each syllable and takes breath. */
export function makeVoice(seconds: number): Uint8Array<ArrayBuffer> {
  const samples = new Int16Array(seconds * SAMPLE_RATE)
  const resonators = [new Resonator(), new Resonator()]
  let phase = 0
  for (let index = 0; index < samples.length; index += 1) {
    const time = index / SAMPLE_RATE
    const inPhrase = time % PHRASE_S
    const syllable = Math.floor(time / SYLLABLE_S)
    const pitch = 125 - (inPhrase / PHRASE_S) * 25 + 8 * Math.sin(syllable * 1.7)
    phase = (phase + pitch / SAMPLE_RATE) % 1
    const breath = inPhrase < PAUSE_S ? 0 : 1
    const loudness = breath * Math.sin((Math.PI * (time % SYLLABLE_S)) / SYLLABLE_S) ** 0.6
    const source = (1 - 2 * phase) * loudness
    const vowel = VOWELS[(syllable * 7 + Math.floor(time / PHRASE_S)) % VOWELS.length] ?? []
    const sound = resonators.reduce((sum, it, which) => sum + it.pass(source, vowel[which] ?? 500), 0)
    samples[index] = Math.max(-1, Math.min(1, sound * 0.5)) * 20_000 + roomAt(time)
  }
  return wav(samples)
}

/** Too quiet to be heard. Displays of the level measure the voice against it. */
const roomAt = (time: number) => Math.sign(Math.sin(2 * Math.PI * 60 * time))

/** Lets one frequency ring and damps the rest. */
class Resonator {
  #last = 0
  #beforeLast = 0

  pass(input: number, frequency: number): number {
    const radius = Math.exp((-Math.PI * 90) / SAMPLE_RATE)
    const turn = 2 * radius * Math.cos((2 * Math.PI * frequency) / SAMPLE_RATE)
    const output = input * (1 - radius) * 4 + turn * this.#last - radius ** 2 * this.#beforeLast
    this.#beforeLast = this.#last
    this.#last = output
    return output
  }
}

function wav(samples: Int16Array): Uint8Array<ArrayBuffer> {
  const file = Buffer.alloc(44 + samples.byteLength)
  file.write('RIFF', 0)
  file.writeUInt32LE(36 + samples.byteLength, 4)
  file.write('WAVEfmt ', 8)
  file.writeUInt32LE(16, 16)
  file.writeUInt16LE(1, 20) // PCM
  file.writeUInt16LE(1, 22) // mono
  file.writeUInt32LE(SAMPLE_RATE, 24)
  file.writeUInt32LE(SAMPLE_RATE * 2, 28)
  file.writeUInt16LE(2, 32)
  file.writeUInt16LE(16, 34)
  file.write('data', 36)
  file.writeUInt32LE(samples.byteLength, 40)
  for (const [index, sample] of samples.entries()) file.writeInt16LE(sample, 44 + index * 2)
  return new Uint8Array(file)
}
