/** Whether the steps of a run are shown. */
export interface RunOpening {
  isOpen: boolean
  /** The clinician opened or closed them. */
  isChosen: boolean
  isLive: boolean
  isAnswerStarted: boolean
}

type RunProgress = Pick<RunOpening, 'isLive' | 'isAnswerStarted'>

/** The steps of a run are open by themselves while the assistant works and has no answer yet. */
const opensByItself = ({ isLive, isAnswerStarted }: RunProgress) => isLive && !isAnswerStarted

export const firstOpening = (progress: RunProgress): RunOpening => ({
  ...progress,
  isOpen: opensByItself(progress),
  isChosen: false,
})

export function followRun(opening: RunOpening, progress: RunProgress): RunOpening {
  const isNewRun = progress.isLive && !opening.isLive
  const isChosen = opening.isChosen && !isNewRun
  return { ...progress, isChosen, isOpen: isChosen ? opening.isOpen : opensByItself(progress) }
}
