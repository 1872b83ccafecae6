import { t } from '@/i18n'
import { fileExtension } from '@/utils/files/file-extension'

const KIND_BY_EXTENSION = new Map([
  ['csv', 'CSV'],
  ['doc', 'Word'],
  ['docx', 'Word'],
  ['pdf', 'PDF'],
  ['xls', 'Excel'],
  ['xlsx', 'Excel'],
])

export function fileKindLabel(name: string, mimeType: string): string {
  const extension = fileExtension(name) || mimeType.slice(mimeType.lastIndexOf('/') + 1)
  return KIND_BY_EXTENSION.get(extension) ?? extension.toUpperCase()
}

const KILOBYTE = 1_024
const MEGABYTE = KILOBYTE * KILOBYTE

export function fileSizeText(bytes: number): string {
  if (bytes >= MEGABYTE) {
    return t('chat.timeline.fileSize.megabytes', { count: Math.round((bytes / MEGABYTE) * 10) / 10 })
  }
  if (bytes >= KILOBYTE) {
    return t('chat.timeline.fileSize.kilobytes', { count: Math.round(bytes / KILOBYTE) })
  }
  return t('chat.timeline.fileSize.bytes', { count: bytes })
}
