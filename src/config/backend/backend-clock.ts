import type { AxiosResponse } from 'axios'

/** Of the backend's clock before this computer's, which may be wrong by minutes. */
let leadMs = 0

/** A backend that doesn't show its time is taken to have ours. */
export function noticeClock({ date }: AxiosResponse['headers']) {
  const at = Date.parse(String(date))
  leadMs = Number.isNaN(at) ? 0 : at - Date.now()
}

/** When it was by this computer's clock that the backend wrote this time down. */
export const ownTimeOf = (backendTime: string) => Date.parse(backendTime) - leadMs
