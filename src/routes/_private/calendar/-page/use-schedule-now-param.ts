import { getRouteApi } from '@tanstack/react-router'
import { useEffect, useEffectEvent, useRef } from 'react'

const route = getRouteApi('/_private/calendar')

/** Other pages open the schedule form through the address. It opens once: a reload finds a plain address. */
export function useScheduleNowParam(openAtNow: (patientId: number | null) => void) {
  const { schedule } = route.useSearch()
  const { patientId = null } = route.useSearch()
  const navigate = route.useNavigate()
  const isHandled = useRef(false)

  const open = useEffectEvent(() => {
    openAtNow(patientId)
    void navigate({ search: {}, replace: true })
  })
  useEffect(() => {
    if (schedule === 'now' && !isHandled.current) open()
    isHandled.current = schedule === 'now'
  }, [schedule])
}
