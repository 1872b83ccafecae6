import { sanitizeRoute } from '@/utils/sanitize-route'
import { ADDRESS_ATTRIBUTES, TEXT_ATTRIBUTES } from './attributes'
import { maskReplayText } from './text-mask'

/** An attribute as a replay may hold it. Pictures inside an address are dropped: they may be scanned records. */
export function maskReplayAttribute(name: string, value: string) {
  if (TEXT_ATTRIBUTES.includes(name)) return maskReplayText(value)
  if (!ADDRESS_ATTRIBUTES.includes(name)) return value
  return value.startsWith('data:') ? '' : sanitizeRoute(value)
}
