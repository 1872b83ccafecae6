import { useEffect } from 'react'
import { createTabQuestion } from '@/utils/windows/tab-question'
import { finishWork, unfinishedWork, type WayOut } from './register'

interface Finishing {
  withinMs: number
  wayOut: WayOut
}

/** The others wait a little longer for the answer than it may take. */
const ANSWER_TIME_MS = 1_000

const question = createTabQuestion<Finishing, 'finished' | 'unfinished'>('halvend:finish-work')

/**
 * Whether the other windows of this browser hold nothing that waits to be saved, or that this way out would lose. Of
 * one that is too slow to say so, nobody knows.
 */
export async function finishInOtherWindows({ withinMs, wayOut }: Finishing) {
  const answers = await question.ask({ withinMs: withinMs - ANSWER_TIME_MS, wayOut }, { withinMs })
  return answers.every((answer) => answer === 'finished')
}

export const useFinishForOtherWindows = () =>
  useEffect(
    () =>
      question.answer(async ({ withinMs, wayOut }) => {
        await finishWork({ withinMs })
        const isLeft = unfinishedWork().some((work) => work.finish !== undefined || work.isLostBy(wayOut))
        return isLeft ? 'unfinished' : 'finished'
      }),
    [],
  )
