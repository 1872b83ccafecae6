import { queryOptions, useQuery } from '@tanstack/react-query'
import { z } from 'zod'
import { readRecord, type ReadOptions } from '@/config/backend/answers'
import { apiClient } from '@/config/backend/api'
import { formatCount, t } from '@/i18n'

const attachmentLimitsSchema = z
  .object({
    maxFilesPerMessage: z.number().nullish(),
    maxFileMegabytes: z.number().nullish(),
    maxPagesPerFile: z.number().nullish(),
  })
  .transform((limits) => ({
    filesPerMessage: limits.maxFilesPerMessage ?? null,
    megabytesPerFile: limits.maxFileMegabytes ?? null,
    pagesPerFile: limits.maxPagesPerFile ?? null,
  }))

/** Null is no limit. The backend checks them too. */
export type AttachmentLimits = z.output<typeof attachmentLimitsSchema>

const NO_LIMITS: AttachmentLimits = { filesPerMessage: null, megabytesPerFile: null, pagesPerFile: null }

const attachmentLimitsQuery = queryOptions({
  queryKey: ['chats', 'attachmentLimits'],
  queryFn: ({ signal }: ReadOptions) =>
    readRecord(attachmentLimitsSchema, apiClient.get('chats/attachment-limits', { signal })),
})

export const useAttachmentLimits = (): AttachmentLimits => useQuery(attachmentLimitsQuery).data ?? NO_LIMITS

export function getAttachLimitsHint({
  megabytesPerFile,
  pagesPerFile,
}: Pick<AttachmentLimits, 'megabytesPerFile' | 'pagesPerFile'>): string | undefined {
  const size = megabytesPerFile === null ? null : formatCount(megabytesPerFile)
  const pages = pagesPerFile === null ? null : formatCount(pagesPerFile)
  if (size !== null && pages !== null) return t('chat.files.attachLimits.both', { size, pages })
  if (size !== null) return t('chat.files.attachLimits.size', { size })
  return pages === null ? undefined : t('chat.files.attachLimits.pages', { pages })
}
