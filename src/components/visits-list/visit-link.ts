import { linkOptions } from '@tanstack/react-router'
import { hasRecord, type Visit } from '@/services/visits/records'

export const getVisitLink = (visit: Pick<Visit, 'id' | 'status' | 'transcriptionPipeline'>) =>
  linkOptions({
    to: hasRecord(visit) ? '/visits/$visitId' : '/visits/$visitId/session',
    params: { visitId: String(visit.id) },
  })
