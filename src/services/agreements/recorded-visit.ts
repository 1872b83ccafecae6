import { tabStorage } from '@/utils/storage/local-storage'

/**
 * An agreement that runs out ends no session: the one that was recorded last in this tab can still be finished and
 * written up, also after a reload.
 */
const KEY = 'halvend.recorded-visit'

export const rememberRecordedVisit = (visitId: number) => void tabStorage.write(KEY, String(visitId))

export function readRecordedVisit(): number | null {
  const visitId = tabStorage.read(KEY)
  return visitId === null ? null : Number(visitId)
}

export function isPageOfRecordedVisit(path: string): boolean {
  const visitId = readRecordedVisit()
  return visitId !== null && `${path}/`.startsWith(`/visits/${visitId}/`)
}
