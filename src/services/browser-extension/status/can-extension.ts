import { queryClient } from '@/config/queries/query-client'
import type { BrowserExtensionCapability } from '../types'
import { hasExtensionCapability } from './extension-status'
import { extensionStatusQuery } from './status-query'

/** Outside of screens; asks an extension that has not said yet what it can do. */
export const canExtension = async (capability: BrowserExtensionCapability) =>
  hasExtensionCapability(await queryClient.ensureQueryData(extensionStatusQuery), capability)
