import { useNavigate } from '@tanstack/react-router'
import type { ReactElement } from 'react'
import { StartNewSessionMenu } from '@/components/start-session/start-new-session-menu'

/** Opens the calendar with a new session of this patient. */
export function useScheduleForPatient(patientId: number) {
  const navigate = useNavigate()
  return () => void navigate({ to: '/calendar', search: { patientId, schedule: 'now' } })
}

type StartSessionControlProps = { patientId: number; trigger?: ReactElement }

export const StartSessionControl = ({ patientId, trigger }: StartSessionControlProps) => (
  <StartNewSessionMenu
    patientId={patientId}
    trigger={trigger}
    onSchedule={useScheduleForPatient(patientId)}
  />
)
