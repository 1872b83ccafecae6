import { z } from 'zod'
import { readLocalJson, removeLocal, writeLocal } from '@/utils/storage/local-storage'

/**
 * What the browser remembers of the campaigns that led here: the first one, which a later one does not replace
 * while it lives, the content of the latest one, and the latest one whole, until it has been reported.
 */

const FIRST_TOUCH_KEY = 'utm:first-touch'
const LAST_CONTENT_KEY = 'utm:last-touch-content'
const LAST_TOUCH_KEY = 'utm:last-touch'
const MAX_AGE_MS = 30 * 86_400_000

const CAMPAIGN_KEYS = ['utm_source', 'utm_medium', 'utm_campaign'] as const
export type Campaign = { [Key in (typeof CAMPAIGN_KEYS)[number]]?: string }

const firstTouchSchema = z.object({
  utm_source: z.string().optional(),
  utm_medium: z.string().optional(),
  utm_campaign: z.string().optional(),
  _ts: z.number(),
})
const lastContentSchema = z.object({ utm_content: z.string(), _ts: z.number() })

const attributionTouchSchema = z.object({
  utmSource: z.string().min(1),
  utmMedium: z.string().optional(),
  utmCampaign: z.string().optional(),
  utmContent: z.string().optional(),
})
export type AttributionTouch = z.infer<typeof attributionTouchSchema>

/** The campaign that an address names, without what it leaves empty. */
export const campaignOf = (search: URLSearchParams): Campaign =>
  Object.fromEntries(
    CAMPAIGN_KEYS.map((key) => [key, search.get(key)] as const).filter(([, value]) => Boolean(value)),
  )

export function captureFirstTouch(search: URLSearchParams) {
  const campaign = campaignOf(search)
  if (Object.keys(campaign).length > 0 && !readFirstTouch()) writeTimed(FIRST_TOUCH_KEY, campaign)
}

export function captureLastTouchContent(search: URLSearchParams) {
  const content = search.get('utm_content')
  if (content) writeTimed(LAST_CONTENT_KEY, { utm_content: content })
}

export function captureLastTouch(search: URLSearchParams) {
  const read = (key: string) => search.get(key) || undefined
  const utmSource = read('utm_source')
  if (!utmSource) return
  const touch: AttributionTouch = {
    utmSource,
    utmMedium: read('utm_medium'),
    utmCampaign: read('utm_campaign'),
    utmContent: read('utm_content'),
  }
  writeLocal(LAST_TOUCH_KEY, JSON.stringify(touch))
}

export const readFirstTouch = () => readTimed(FIRST_TOUCH_KEY, firstTouchSchema)
export const readLastTouchContent = () => readTimed(LAST_CONTENT_KEY, lastContentSchema)?.utm_content ?? null
export const readLastTouchAttribution = (): AttributionTouch | null =>
  readLocalJson(LAST_TOUCH_KEY, attributionTouchSchema) ?? null

export const clearFirstTouch = () => removeLocal(FIRST_TOUCH_KEY)
export const clearLastTouchContent = () => removeLocal(LAST_CONTENT_KEY)
export const clearLastTouchAttribution = () => removeLocal(LAST_TOUCH_KEY)

const writeTimed = (key: string, record: object) =>
  writeLocal(key, JSON.stringify({ ...record, _ts: Date.now() }))

/** What is too old or damaged is removed. */
function readTimed<Touch extends { _ts: number }>(key: string, schema: z.ZodType<Touch>) {
  const kept = readLocalJson(key, schema)
  if (kept) {
    const { _ts: capturedAt, ...touch } = kept
    if (Date.now() - capturedAt <= MAX_AGE_MS) return touch
  }
  removeLocal(key)
  return null
}
