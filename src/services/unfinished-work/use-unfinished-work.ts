import { useEffect, useEffectEvent } from 'react'
import { leaveWork } from './refused-words'
import { registerUnfinishedWork, type UnfinishedWork } from './register'

/** For as long as a component is there. */
export function useUnfinishedWork(work: UnfinishedWork) {
  useEffect(() => registerUnfinishedWork(work))
  const gone = useEffectEvent(() => {
    if (work.isUnfinished()) leaveWork(work.words ? [work.words()] : [], work.kind)
  })
  useEffect(() => () => gone(), [])
}
