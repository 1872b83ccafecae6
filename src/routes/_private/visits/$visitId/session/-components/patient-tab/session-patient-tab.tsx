import type { VisitDetail } from '@/services/visits'

export const SessionPatientTab = ({ visit }: { visit: VisitDetail }) => <p>{visit.id}</p>
