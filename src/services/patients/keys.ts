import { createQueryKeys } from '@/config/queries/query-keys'
import type { PatientListRequest } from './api'

export const patientKeys = createQueryKeys('patients', {
  chatFiles: (id: number) => [id],
  detail: (id: number) => [id],
  list: (request: PatientListRequest) => [request],
  /** For lists that load page after page. */
  infiniteList: (request: PatientListRequest) => [request],
})
