import { useNavigate } from '@tanstack/react-router'

/** Opens the calendar with a new session from now on. */
export function useScheduleNow() {
  const navigate = useNavigate()
  return () => void navigate({ to: '/calendar', search: { schedule: 'now' } })
}
