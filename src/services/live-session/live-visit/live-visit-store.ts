import { create } from 'zustand'
import type { InterruptionReason, VisitDetail } from '@/services/visits'
import { engineSnapshot } from './engine-snapshot'
import { hasOpenInterruption, interrupt } from './fault-steps'
import { openVisit } from './open-visit'
import { INITIAL_LIVE_VISIT_STATE, type LiveVisit, type Step } from './records'
import { liveVisitSteps } from './steps'

/** The only ways to change the visit being recorded. */
const actions = {
  ...liveVisitSteps(take),
  /** Ignored while another visit is being recorded or saved. */
  hydrateFromVisit: (visit: VisitDetail) =>
    take((live, now) => openVisit(live, visit, engineSnapshot(), now)),
  resetVisit: () => take(() => INITIAL_LIVE_VISIT_STATE),
  /** True when this began an interruption; false when one was open already. */
  markInterrupted: (reason: InterruptionReason, micAccessDenied = false) => {
    const isNew = !hasOpenInterruption(getLiveVisitState())
    take(interrupt(reason, micAccessDenied))
    return isNew
  },
  /** True for the first report of its kind since the last start or resume. */
  claimInterruptionReport: (key: string) => {
    if (getLiveVisitState().reportedInterruptions.includes(key)) return false
    take(({ reportedInterruptions: reported }) => ({ reportedInterruptions: [...reported, key] }))
    return true
  },
}

export const useLiveVisitStore = create<LiveVisit & typeof actions>(() => ({
  ...INITIAL_LIVE_VISIT_STATE,
  ...actions,
}))

/** State and actions, outside the screens. */
export const getLiveVisitState = useLiveVisitStore.getState

function take(step: Step) {
  useLiveVisitStore.setState((live) => step(live, Date.now()))
}
