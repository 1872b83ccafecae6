import { keepColumns } from './white-space'

const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}

export const escapeHtml = (text: string) => text.replaceAll(/[&<>"']/g, (sign) => ENTITIES[sign] ?? sign)

/** A paragraph for each line. */
export const textToHtml = (text: string) =>
  text
    .split('\n')
    .map((line) => `<p>${keepColumns(escapeHtml(line))}</p>`)
    .join('')
