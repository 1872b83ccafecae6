import { hideInstalledFolder } from '@/utils/sanitize-route'
import { ADDRESS_ATTRIBUTES, isLook, STYLE_ATTRIBUTES } from './attributes'
import { maskLink } from './link-mask'
import { maskReplayText } from './text-mask'

/** An attribute as a replay may hold it. */
export function maskReplayAttribute(name: string, value: string) {
  if (STYLE_ATTRIBUTES.includes(name)) return hideInstalledFolder(value)
  if (ADDRESS_ATTRIBUTES.includes(name)) return maskLink(value)
  return isLook(name, value) ? value : maskReplayText(value)
}
