import { useNavigate } from '@tanstack/react-router'
import { StartNewSessionMenu } from '@/components/start-session/start-new-session-menu'

/** Opens the calendar with a new session of this patient. */
export function useScheduleForPatient(patientId: number) {
  const navigate = useNavigate()
  return () => void navigate({ to: '/calendar', search: { patientId, schedule: 'now' } })
}

export const StartSessionControl = ({ patientId }: { patientId: number }) => (
  <StartNewSessionMenu patientId={patientId} onSchedule={useScheduleForPatient(patientId)} />
)
