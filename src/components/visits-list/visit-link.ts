import { linkOptions } from '@tanstack/react-router'
import { VISIT_STATUS, type Visit } from '@/services/visits/records'

/** A finished visit opens on its record, any other on its session. */
export const getVisitLink = ({ id, status }: Pick<Visit, 'id' | 'status'>) =>
  linkOptions({
    to: status === VISIT_STATUS.Completed ? '/visits/$visitId' : '/visits/$visitId/session',
    params: { visitId: String(id) },
  })
