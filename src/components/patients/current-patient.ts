import { useLocation } from '@tanstack/react-router'
import { useVisit } from '@/services/visits'

const useIdInPath = (section: 'patients' | 'visits') =>
  useLocation({
    select: ({ pathname }) => Number(new RegExp(`^/${section}/(\\d+)`).exec(pathname)?.[1] ?? 0),
  })

/** Whom the current page is about: the patient of the address, or of the visit there. */
export function useCurrentPatientId(): number | null {
  const patientId = useIdInPath('patients')
  const visitId = useIdInPath('visits')
  const { data: visit } = useVisit(visitId, { enabled: visitId > 0 })
  if (patientId) return patientId
  // A patient who was deleted leaves only the number behind.
  return visitId && visit?.patient ? visit.patientId : null
}

/** The pages that the assistant's panel stands beside. */
export const useIsAssistantPanelRoute = () =>
  useLocation({ select: ({ pathname }) => /^\/(patients|visits)(\/|$)/.test(pathname) })
