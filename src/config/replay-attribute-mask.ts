import { sanitizeRoute } from '@/utils/sanitize-route'
import { maskReplayText } from './replay-text-mask'

/** Attributes that a person reads, or that repeat such a text: they name patients as often as the screen does. */
export const TEXT_ATTRIBUTES = [
  'title',
  'alt',
  'label',
  'placeholder',
  'value',
  'data-value',
  'aria-label',
  'aria-description',
  'aria-placeholder',
  'aria-valuetext',
]

export const ADDRESS_ATTRIBUTES = ['href', 'src', 'srcset', 'action']

/** An attribute as a replay may hold it. Pictures inside an address are dropped: they may be scanned records. */
export function maskReplayAttribute(name: string, value: string) {
  if (TEXT_ATTRIBUTES.includes(name)) return maskReplayText(value)
  if (!ADDRESS_ATTRIBUTES.includes(name)) return value
  return value.startsWith('data:') ? '' : sanitizeRoute(value)
}
