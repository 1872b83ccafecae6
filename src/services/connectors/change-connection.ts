import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { clearDrivePicks } from '@/services/device-memory'
import { connectorMutations, findGrant } from './api'
import { invalidateConnectorOverview, refreshDriveFiles } from './queries'

type Extras<Name extends keyof typeof connectorMutations> = MutationExtras<
  Awaited<ReturnType<(typeof connectorMutations)[Name]>>,
  Parameters<(typeof connectorMutations)[Name]> extends [infer Input] ? Input : void
>

export const useDrivePickerToken = () => useDomainMutation(connectorMutations.pickerToken)

export const useCreatePickerHandoff = () => useDomainMutation(connectorMutations.createPickerHandoff)

export const useExchangePickerHandoff = (extras?: Extras<'exchangePickerHandoff'>) =>
  useDomainMutation(connectorMutations.exchangePickerHandoff, {}, extras)

export const useRequestConnector = (extras?: Extras<'request'>) =>
  useDomainMutation(connectorMutations.request, {}, extras)

export const useClaimConnector = (extras?: Extras<'claim'>) =>
  useDomainMutation(
    connectorMutations.claim,
    { find: findGrant, onSuccess: () => void invalidateConnectorOverview() },
    extras,
  )

export const useDisconnectConnector = () =>
  useDomainMutation(connectorMutations.disconnect, {
    onSuccess: clearDrivePicks,
    refresh: () => {
      void invalidateConnectorOverview()
      void refreshDriveFiles()
    },
  })
