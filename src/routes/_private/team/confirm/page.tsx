import { Navigate } from '@tanstack/react-router'
import { useState } from 'react'
import { getTeamSetupDraft } from '@/services/teams'
import { TeamConfirmStep } from './-components/team-confirm-step'

/** The draft as it was on arrival: it is cleared when the team is there, while this page is still being left. */
export function ConfirmTeamPage() {
  const [draft] = useState(getTeamSetupDraft)
  return draft ? <TeamConfirmStep draft={draft} /> : <Navigate to="/team/new" replace />
}
