import { useEffect } from 'react'
import { createTabQuestion } from '@/utils/tab-question'
import { finishWork, unfinishedWork } from './register'

/** Shorter than the others wait for the answer. */
const FINISHING_TIME_MS = 4_000

const finishing = createTabQuestion<null, 'finished' | 'unfinished'>('halvend:finish-work')

/** Whether nothing is left to do in the other windows of this browser. */
export async function finishInOtherWindows() {
  const answers = await finishing.ask(null)
  return answers.every((answer) => answer === 'finished')
}

export const useFinishForOtherWindows = () =>
  useEffect(
    () =>
      finishing.answer(async () => {
        await finishWork({ withinMs: FINISHING_TIME_MS })
        const isLeft = unfinishedWork().some(
          (work) => work.finish !== undefined || work.isLostBy('signingOut'),
        )
        return isLeft ? 'unfinished' : 'finished'
      }),
    [],
  )
