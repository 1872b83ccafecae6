import type { PostHog } from 'posthog-js/dist/module.slim.no-external'
import { z } from 'zod'
import { sanitizeRoute } from '@/utils/sanitize-route'

/** The library's own words for a referrer (`r`) and an address (`u`). */
const FIRST_ADDRESS = '$initial_person_info'
const firstAddressSchema = z.object({ r: z.string(), u: z.string().optional() })

/**
 * The library keeps the first address of a browser in a cookie for a year. This puts it there before the library
 * does, without a searched name or a reset token, and cleans one that an earlier version left.
 */
export function keepCleanFirstAddress(client: PostHog) {
  const { data: known } = firstAddressSchema.safeParse(client.get_property(FIRST_ADDRESS))
  const { r, u = '' } = known ?? { r: document.referrer || '$direct', u: window.location.href }
  client.register({ [FIRST_ADDRESS]: { r: sanitizeRoute(r), u: sanitizeRoute(u) } })
}
