import { useEffect, useEffectEvent } from 'react'
import { leaveWords } from './refused-words'
import { registerUnfinishedWork, type UnfinishedWork } from './register'

/** For as long as a component is there. */
export function useUnfinishedWork(work: UnfinishedWork) {
  useEffect(() => registerUnfinishedWork(work))
  const gone = useEffectEvent(() => {
    if (work.words && work.isUnfinished()) leaveWords([work.words()])
  })
  useEffect(() => () => gone(), [])
}
