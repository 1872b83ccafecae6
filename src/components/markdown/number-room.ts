import type { ExtraProps } from 'react-markdown'

/** "1998. Appendectomy" needs more room than "3. Sleep": at the edge of a phone it lost its first digit. */
export function numberRoom(list: ExtraProps['node']) {
  let number = Number(list?.properties['start'] ?? 1) - 1
  let digits = 0
  for (const item of list?.children ?? []) {
    if (item.type !== 'element') continue
    number = Number(item.properties['value'] ?? number + 1)
    digits = Math.max(digits, String(number).length)
  }
  return digits > 2 ? { paddingInlineStart: `${digits + 1.5}ch` } : undefined
}
