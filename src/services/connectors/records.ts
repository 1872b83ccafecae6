import { z } from 'zod'
import { fileNameSchema, listOf, unread } from '@/config/backend/answers'
import { t } from '@/i18n'

export const CONNECTOR_PROVIDERS = { google: 'google', dropbox: 'dropbox' } as const
const connectorProviderSchema = z.enum(CONNECTOR_PROVIDERS)
export type ConnectorProvider = z.infer<typeof connectorProviderSchema>

export const CONNECTOR = {
  google_calendar: 'google_calendar',
  google_drive: 'google_drive',
  gmail: 'gmail',
  dropbox: 'dropbox',
} as const
export const connectorSchema = z.enum(CONNECTOR)
export type Connector = z.infer<typeof connectorSchema>

/** Connectors through which the assistant reads files or mail. */
export const fileConnectorSchema = connectorSchema.exclude(['google_calendar'])

export const CONNECTOR_STATUS = {
  notConnected: 'not_connected',
  connected: 'connected',
  permissionNotGranted: 'permission_not_granted',
  accessLost: 'access_lost',
  /** A personal account of the provider, which no agreement covers. */
  personalAccount: 'personal_account',
  providerNoResponse: 'provider_no_response',
  /** Another account than that of the user's other connection of the same provider. */
  differentAccount: 'different_account',
} as const

export const connectorConnectionSchema = z.object({
  connector: connectorSchema,
  status: z.enum(CONNECTOR_STATUS),
  grantedScopes: z.array(z.string()).optional(),
  ...unread({ provider: connectorProviderSchema, lastUsedAt: z.string().nullable() }),
})
export type ConnectorConnection = z.infer<typeof connectorConnectionSchema>

export const connectorOverviewSchema = z.object({
  accounts: listOf(
    z.object({
      provider: connectorProviderSchema,
      email: z.string(),
      baaConfirmedAt: z.string().nullable(),
    }),
  ),
  connectors: listOf(connectorConnectionSchema),
})
export type ConnectorOverview = z.infer<typeof connectorOverviewSchema>

export const connectorAuthorizationSchema = z.object({ authorizationUrl: z.string() })

export const driveFilesSchema = z.object({
  files: listOf(
    z.object({
      id: z.string(),
      name: fileNameSchema,
      ...unread({ mimeType: z.string(), webUrl: z.string().nullable() }),
    }),
  ),
})
export type DriveFiles = z.infer<typeof driveFilesSchema>
export type DriveFile = DriveFiles['files'][number]

/** What the Google Drive picker needs to open. */
export const pickerTokenSchema = z.object({
  accessToken: z.string(),
  appId: z.string(),
  developerKey: z.string(),
})

export type PickerToken = z.infer<typeof pickerTokenSchema>

export const pickerHandoffSchema = z.object({ code: z.string() })

export const pickerHandoffExchangeSchema = pickerTokenSchema.extend({
  fileIds: z.array(z.string()).nullish(),
  query: z.string().nullish(),
})

/** Longest search text handed to the picker. */
export const DRIVE_PICK_QUERY_MAX_LENGTH = 255

/** A wish for a connector that does not exist yet. */
export const connectorRequestSchema = z.object(
  unread({
    id: z.number(),
    toolName: z.string(),
    useCase: z.string().nullable(),
    createdAt: z.string(),
  }),
)
export type ConnectorRequest = z.infer<typeof connectorRequestSchema>

export const CONNECTOR_TOOL_NAME_MAX_LENGTH = 100
export const CONNECTOR_USE_CASE_MAX_LENGTH = 500

export const connectorRequestFormSchema = z.object({
  toolName: z
    .string()
    .trim()
    .min(1, { error: () => t('settings.connections.request.toolRequired') })
    .max(CONNECTOR_TOOL_NAME_MAX_LENGTH),
  useCase: z.string().trim().max(CONNECTOR_USE_CASE_MAX_LENGTH),
})
export type ConnectorRequestForm = z.infer<typeof connectorRequestFormSchema>

/** Most files shared into a chat at once. */
export const DRIVE_SHARE_MAX_FILES = 25

/** What a chat is told after a pick or a connection. */
export const connectorChatEventSchema = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal('drive_files_shared'),
    files: z
      .array(z.object({ id: z.string(), name: z.string() }))
      .min(1)
      .max(DRIVE_SHARE_MAX_FILES),
  }),
  z.object({ kind: z.literal('connector_connected'), connector: fileConnectorSchema }),
])
export type ConnectorChatEvent = z.infer<typeof connectorChatEventSchema>

export { type GooglePickerModule } from './google-picker-module'
