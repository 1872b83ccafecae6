export * from './constants'
export type * from './types'
export { isExtensionVersionBelow } from './extension-version'
