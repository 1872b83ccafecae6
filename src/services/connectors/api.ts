import { apiClient, bareApiClient } from '@/config/api'
import { toSnakeCaseKeys } from '@/config/key-case'
import type { ClientKind } from '@/services/google-calendar'
import {
  connectorAuthorizationSchema,
  connectorConnectionSchema,
  connectorOverviewSchema,
  connectorRequestSchema,
  driveFilesSchema,
  pickerHandoffExchangeSchema,
  pickerHandoffSchema,
  pickerTokenSchema,
  type Connector,
  type ConnectorRequestForm,
} from './records'

type Abortable = { signal?: AbortSignal }

export async function fetchConnectors(options?: Abortable) {
  const { data } = await apiClient.get('connectors', options)
  return connectorOverviewSchema.parse(data.data)
}

/** The Google Drive files that were shared with the assistant so far. */
export async function fetchDriveFiles(options?: Abortable) {
  const { data } = await apiClient.get('connectors/google_drive/files', options)
  return driveFilesSchema.parse(data.data)
}

type NewConnection = { connector: Connector; baaConfirmed: boolean; client: ClientKind }

/** Answers the address of the provider's consent page. */
async function connect({ connector, ...body }: NewConnection) {
  const { data } = await apiClient.post(`connectors/${connector}/connect`, toSnakeCaseKeys(body))
  return connectorAuthorizationSchema.parse(data.data)
}

/** Saves the grant of a finished consent flow. The page that asks says itself when nobody is signed in. */
async function claim({ connector, state }: { connector: Connector; state: string }) {
  const { data } = await apiClient.post(
    `connectors/${connector}/claim`,
    { state },
    { skipAuthRedirect: true },
  )
  return connectorConnectionSchema.parse(data.data)
}

async function disconnect(connector: Connector): Promise<void> {
  await apiClient.delete(`connectors/${connector}`)
}

async function pickerToken() {
  const { data } = await apiClient.post('connectors/google_drive/picker-token')
  return pickerTokenSchema.parse(data.data)
}

/** Lets the picker open in the system browser, where nobody needs to be signed in. */
async function createPickerHandoff(body: { fileIds?: string[]; query?: string }) {
  const { data } = await apiClient.post('connectors/google_drive/picker-handoff', toSnakeCaseKeys(body))
  return pickerHandoffSchema.parse(data.data)
}

async function exchangePickerHandoff(body: { code: string }) {
  const { data } = await bareApiClient.post('connectors/google_drive/picker-handoff/exchange', body)
  return pickerHandoffExchangeSchema.parse(data.data)
}

async function request(body: ConnectorRequestForm) {
  const { data } = await apiClient.post('connectors/requests', toSnakeCaseKeys(body))
  return connectorRequestSchema.parse(data.data)
}

export const connectorMutations = {
  connect,
  claim,
  disconnect,
  pickerToken,
  createPickerHandoff,
  exchangePickerHandoff,
  request,
}
