import { tabStorage } from '@/utils/local-storage'

/**
 * An agreement that runs out ends no session: the one that was recorded last in this tab can still be finished and
 * written up, also after a reload.
 */
const KEY = 'halvend.recorded-visit'

export const rememberRecordedVisit = (visitId: number) => void tabStorage.write(KEY, String(visitId))
export const readRecordedVisit = () => tabStorage.read(KEY)

export function isPageOfRecordedVisit(path: string): boolean {
  const visitId = readRecordedVisit()
  return visitId !== null && `${path}/`.startsWith(`/visits/${visitId}/`)
}
