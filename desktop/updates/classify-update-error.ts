import type { UpdateFailureReason } from '../shared/bridge-records'
import { UPDATE_FAILURE_REASON } from '../shared/update-failure'

/** The update client tells why it failed only in words. The first row that fits counts. */
const REASON_BY_WORDS: [RegExp, UpdateFailureReason][] = [
  [/read-only volume/i, UPDATE_FAILURE_REASON.READ_ONLY_VOLUME],
  [/code signature|code requirement/i, UPDATE_FAILURE_REASON.CODE_SIGNATURE],
  [/download failed|invalid response|could not connect|timed out/i, UPDATE_FAILURE_REASON.NETWORK],
  [/offline|ERR_INTERNET_DISCONNECTED/i, UPDATE_FAILURE_REASON.NETWORK],
  [/hostname could not be found|ERR_NAME_NOT_RESOLVED|ENOTFOUND/i, UPDATE_FAILURE_REASON.NETWORK],
]

export const classifyUpdateError = (message: string): UpdateFailureReason =>
  REASON_BY_WORDS.find(([words]) => words.test(message))?.[1] ?? UPDATE_FAILURE_REASON.UNKNOWN
