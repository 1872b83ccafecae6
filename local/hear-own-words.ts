import type { World } from './core/world/world.ts'
import { loadSpeechReader } from './outside/own-words/speech-reader.ts'

/** From now on the services write down what is really said. The answer tells people what to expect. */
export async function hearOwnWords(world: World): Promise<string> {
  try {
    world.speechReader = await loadSpeechReader()
    return 'Speak English into your microphone: what you say is written down on this machine.'
  } catch (error) {
    const [reason] = String(error).split('\n')
    return `What you say can't be understood on this machine, so a made-up consultation is played. (${reason})`
  }
}
