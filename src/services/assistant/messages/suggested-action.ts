/*
 * Describes what an answer may offer, with one shape for each kind, so that checking kind tells
 * which fields are there. An offer to share files needs exactly one of fileIds and query; with
 * both or neither, the two comparisons in refine are equal and the offer is refused.
 */
import { z } from 'zod'
import { DRIVE_SHARE_MAX_FILES, fileConnectorSchema } from '@/services/connectors/records'

export const SUGGESTED_ACTION_KIND = {
  openPatientChat: 'open_patient_chat',
  connectConnector: 'connect_connector',
  shareDriveFiles: 'share_drive_files',
} as const

/**
 * A longer query fails the offer; it is not cut to fit.
 */
const SHARE_QUERY_MAX_LENGTH = 200

const labelSchema = z.string().min(1)

/** What an answer offers to do next. */
export const suggestedActionSchema = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal(SUGGESTED_ACTION_KIND.openPatientChat),
    label: labelSchema,
    patientId: z.number(),
    prompt: z.string().min(1).optional(),
  }),
  z.object({
    kind: z.literal(SUGGESTED_ACTION_KIND.connectConnector),
    label: labelSchema,
    connector: fileConnectorSchema,
  }),
  z
    .object({
      kind: z.literal(SUGGESTED_ACTION_KIND.shareDriveFiles),
      label: labelSchema,
      fileIds: z.array(z.string()).min(1).max(DRIVE_SHARE_MAX_FILES).optional(),
      query: z.string().min(1).max(SHARE_QUERY_MAX_LENGTH).optional(),
    })
    .refine(({ fileIds, query }) => (fileIds === undefined) !== (query === undefined)),
])
export type SuggestedAction = z.infer<typeof suggestedActionSchema>
