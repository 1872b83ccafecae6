import { useLocation, useNavigate } from '@tanstack/react-router'
import { formatCompactDateTime } from '@/i18n/dates'
import type { VisitDetail } from '@/services/visits'

// Notices about a visit lead to its page, and don't come where it is open: it says the same.

export const useOpenVisit = () => {
  const navigate = useNavigate()
  return (visitId: number) => void navigate({ to: '/visits/$visitId', params: { visitId: String(visitId) } })
}

export const useIsVisitPageOpen = (visitId: number) =>
  useLocation({ select: ({ pathname }) => `${pathname}/`.startsWith(`/visits/${visitId}/`) })

export const noticeNameOf = ({ name, startDate }: Pick<VisitDetail, 'name' | 'startDate'>) =>
  name || formatCompactDateTime(startDate)
