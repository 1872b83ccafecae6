import { code, fact } from '../monitoring/allowed'
import type { HitProperties } from './web-hit'

/**
 * What usage events may say of their own: the properties that `properties.ts` names, whose names `vite.config.ts`
 * reads there. Each is a count, a yes or a word that our code has chosen.
 */
declare const USAGE_PROPERTIES: string[]
const named = new Set(USAGE_PROPERTIES)

/** Names of applications, campaigns and pages: only these may have blanks or a query. */
const SHORT_NAMES = ['meeting_app_name', 'referral_source', 'route_name']
const LONGEST_NAME = 200

export function isUsageProperty(key: string, value: unknown) {
  if (!named.has(key)) return false
  if (SHORT_NAMES.includes(key)) return typeof value === 'string' && value.length <= LONGEST_NAME
  return value === null || value === fact(value) || value === code(value)
}

export const usageOf = (properties: object): HitProperties =>
  Object.fromEntries(Object.entries(properties).filter(([key, value]) => isUsageProperty(key, value)))
