import { readRecord, type ReadOptions } from '@/config/backend/answers'
import { apiClient, bareApiClient, deleteRecord } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import type { ClientKind } from '@/services/google-calendar'
import {
  CONNECTOR_STATUS,
  connectorAuthorizationSchema,
  connectorConnectionSchema,
  connectorOverviewSchema,
  connectorRequestSchema,
  driveFilesSchema,
  pickerHandoffExchangeSchema,
  pickerHandoffSchema,
  pickerTokenSchema,
  type Connector,
  type ConnectorConnection,
  type ConnectorRequestForm,
} from './records'

export const fetchConnectors = (options?: ReadOptions) =>
  readRecord(connectorOverviewSchema, apiClient.get('connectors', options))

/** The Google Drive files that were shared with the assistant so far. */
export const fetchDriveFiles = (options?: ReadOptions) =>
  readRecord(driveFilesSchema, apiClient.get('connectors/google_drive/files', options))

type NewConnection = { connector: Connector; baaConfirmed: boolean; client: ClientKind }

/** Answers the address of the provider's consent page. */
const connect = ({ connector, ...body }: NewConnection) =>
  readRecord(
    connectorAuthorizationSchema,
    apiClient.post(`connectors/${connector}/connect`, toSnakeCaseKeys(body)),
  )

/** Saves the grant of a finished consent flow. The page that asks says itself when nobody is signed in. */
const claim = ({ connector, state }: { connector: Connector; state: string }) =>
  readRecord(
    connectorConnectionSchema,
    apiClient.post(`connectors/${connector}/claim`, { state }, { skipAuthRedirect: true }),
  )

export async function findGrant({ connector }: { connector: Connector }) {
  const { connectors } = await fetchConnectors()
  const isGranted = ({ status }: ConnectorConnection) => status === CONNECTOR_STATUS.connected
  return connectors.find((row) => row.connector === connector && isGranted(row)) ?? null
}

const disconnect = (connector: Connector) => deleteRecord(`connectors/${connector}`)

const pickerToken = () =>
  readRecord(pickerTokenSchema, apiClient.post('connectors/google_drive/picker-token'))

/** Lets the picker open in the system browser, where nobody needs to be signed in. */
const createPickerHandoff = (body: { fileIds?: string[]; query?: string }) =>
  readRecord(
    pickerHandoffSchema,
    apiClient.post('connectors/google_drive/picker-handoff', toSnakeCaseKeys(body)),
  )

const exchangePickerHandoff = (body: { code: string }) =>
  readRecord(
    pickerHandoffExchangeSchema,
    bareApiClient.post('connectors/google_drive/picker-handoff/exchange', body),
  )

const request = (body: ConnectorRequestForm) =>
  readRecord(connectorRequestSchema, apiClient.post('connectors/requests', toSnakeCaseKeys(body)))

export const connectorMutations = {
  connect,
  claim,
  disconnect,
  pickerToken,
  createPickerHandoff,
  exchangePickerHandoff,
  request,
}
