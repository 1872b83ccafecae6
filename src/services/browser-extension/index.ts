export * from './constants'
export type * from './types'
export { offerAlertToExtension, type ExtensionAlert } from './alerts'
export { isExtensionVersionBelow } from './extension-version'
