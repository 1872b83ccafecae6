import { queryOptions } from '@tanstack/react-query'
import { useDomainQuery, type QueryExtras } from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { createQueryKeys } from '@/config/queries/query-keys'
import { recordDrivePicks, withRecentDrivePicks } from '@/services/device-memory'
import { fetchConnectors, fetchDriveFiles } from './api'
import type { ConnectorOverview, DriveFile, DriveFiles } from './records'

const connectorKeys = createQueryKeys('connectors', { overview: null, driveFiles: null })

/** The backend lists a picked file some time later; until then it is added here. */
const withPicks = (files: DriveFile[]): DriveFiles => ({ files: withRecentDrivePicks(files) })

export const connectorQueries = {
  overview: queryOptions<ConnectorOverview>({
    queryKey: connectorKeys.overview,
    queryFn: ({ signal }) => fetchConnectors({ signal }),
  }),
  driveFiles: queryOptions<DriveFiles>({
    queryKey: connectorKeys.driveFiles,
    queryFn: async ({ signal }) => withPicks((await fetchDriveFiles({ signal })).files),
  }),
}

export const useConnectors = (extras?: QueryExtras<ConnectorOverview>) =>
  useDomainQuery(connectorQueries.overview, extras)

export const useDriveFiles = () => useDomainQuery(connectorQueries.driveFiles)

export const invalidateConnectorOverview = () =>
  queryClient.invalidateQueries({ queryKey: connectorKeys.overview })

export const refreshDriveFiles = () => queryClient.invalidateQueries({ queryKey: connectorKeys.driveFiles })

/** Shows files at once that were just picked. */
export function rememberDrivePicks(files: { id: string; name: string }[]) {
  recordDrivePicks(files)
  queryClient.setQueryData<DriveFiles>(connectorKeys.driveFiles, (listed) => withPicks(listed?.files ?? []))
  void refreshDriveFiles()
}
