import { hideInstalledFolder } from '@/utils/sanitize-route'
import { ADDRESS_ATTRIBUTES, STYLE_ATTRIBUTES, TEXT_ATTRIBUTES } from './attributes'
import { maskLink } from './link-mask'
import { maskReplayText } from './text-mask'

/** An attribute as a replay may hold it. */
export function maskReplayAttribute(name: string, value: string) {
  if (TEXT_ATTRIBUTES.includes(name)) return maskReplayText(value)
  if (STYLE_ATTRIBUTES.includes(name)) return hideInstalledFolder(value)
  return ADDRESS_ATTRIBUTES.includes(name) ? maskLink(value) : value
}
