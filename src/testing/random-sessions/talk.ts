import { randomNumbers } from '@/config/testing/random-numbers'

/** In pieces of silence. Some answer at once, some think. */
const BEFORE_ANSWER = [0, 0, 1, 1, 1, 2, 3, 5]

/** Two people in ordinary talk: gives who says the next word, or null for silence. */
export function ordinaryTalk(seed: number) {
  const random = randomNumbers(seed)
  let voice = 1
  let wordsLeft = 0
  let silence = 0
  return () => {
    if (silence > 0) {
      silence -= 1
      return null
    }
    if (wordsLeft === 0) {
      voice = 1 - voice
      wordsLeft = 1 + random(random(3) === 0 ? 3 : 30)
    }
    wordsLeft -= 1
    if (wordsLeft === 0) silence = BEFORE_ANSWER[random(BEFORE_ANSWER.length)] ?? 0
    // They take breath, too.
    else if (random(8) === 0) silence = 1 + random(2)
    return voice
  }
}
