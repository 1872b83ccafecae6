import { create } from 'zustand'
import { onSuccession, registerLogoutCallback } from '@/services/auth'
import type { InvitationSendFailure } from './failures'
import type { TeamSetupDraft } from './team-forms'

export type FailedInvitation = { email: string; reason: InvitationSendFailure }

type TeamSetup = { draft: TeamSetupDraft | null; failedInvitations: FailedInvitation[] }

const NOTHING: TeamSetup = { draft: null, failedInvitations: [] }

/** What the pages of a team's setup hand on to each other. A reload begins anew. */
const useTeamSetup = create<TeamSetup>(() => NOTHING)

export const getTeamSetupDraft = () => useTeamSetup.getState().draft
export const setTeamSetupDraft = (draft: TeamSetupDraft) => useTeamSetup.setState({ draft })
export const useFailedInvitations = () => useTeamSetup((setup) => setup.failedInvitations)

export const finishTeamSetup = (failedInvitations: FailedInvitation[]) =>
  useTeamSetup.setState({ draft: null, failedInvitations })

export const resetTeamSetup = () => useTeamSetup.setState(NOTHING)

onSuccession(resetTeamSetup)
// Whose session has only expired goes on where they were.
registerLogoutCallback(({ isExpectedBack }) => {
  if (!isExpectedBack) resetTeamSetup()
})
