import { randomNumbers } from '@/config/testing/random-numbers'
import type { Step } from './random-plan'

type Fault = readonly [begins: string, ends: string]

const FAULTS: readonly Fault[] = [
  ['the network goes', 'the network comes'],
  ['the line breaks', 'nothing'],
  ['the line dies', 'nothing'],
  ['the line is slower than speech', 'the line is as fast as ever'],
  ['eight minutes pass', 'nothing'],
  ['saves are refused', 'saves work'],
  ['the page is reloaded', 'nothing'],
  ['the page crashes', 'nothing'],
  ['"Pause" is pressed', 'nothing'],
  ['the microphone is changed', 'nothing'],
  ['the computer sleeps', 'nothing'],
  ['the other device is taken', 'the other device is taken'],
  ['the other device is taken', 'nothing'],
]

const NONE: Fault = ['nothing', 'nothing']

/** Somebody talks, two faults come at about the same time, and the clinician goes on as soon as the page lets them. */
export function twoFaults(seed: number): Step[] {
  const random = randomNumbers(seed)
  const oneFault = () => FAULTS[random(FAULTS.length)] ?? NONE
  const pair = [oneFault(), oneFault()]
  const inAnyOrder = () => (random(2) === 0 ? pair : pair.toReversed())
  const step = (happens: string, words: number) => ({ happens, words })
  const soon = () => (random(3) === 0 ? 0 : random(60))
  return [
    step('nothing', 20 + random(100)),
    ...inAnyOrder().map(([begins]) => step(begins, soon())),
    ...inAnyOrder().flatMap(([, ends]) => [step(ends, soon()), step('"Resume" is pressed', soon())]),
    step('nothing', soon()),
  ]
}
