import type { ExtensionOfferEntryPoint } from '@/config/analytics/values'
import { readLocal, writeLocal } from '@/utils/storage/local-storage'

const DISMISSED = '1'
const extensionOfferDismissalKey = (entryPoint: ExtensionOfferEntryPoint) =>
  `browser-extension-offer-dismissed:${entryPoint}`

export const isExtensionOfferDismissed = (entryPoint: ExtensionOfferEntryPoint) =>
  readLocal(extensionOfferDismissalKey(entryPoint)) === DISMISSED

export const dismissExtensionOffer = (entryPoint: ExtensionOfferEntryPoint) =>
  writeLocal(extensionOfferDismissalKey(entryPoint), DISMISSED)
