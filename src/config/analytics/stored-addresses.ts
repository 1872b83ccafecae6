import type { PostHog } from 'posthog-js/dist/module.slim.no-external'
import { z } from 'zod'
import { sanitizeRoute } from '@/utils/sanitize-route'

// The library stores the addresses by which a person first came, for a year in a cookie, and by which each session
// began. Here they lose what stands in them: a searched name, a reset token.

/** The library's own words for a referrer (`r`) and an address (`u`). */
const arrivalSchema = z.object({ r: z.string(), u: z.string().optional() })
const sessionSchema = z.object({ sessionId: z.string(), props: arrivalSchema })

const clean = ({ r, u = '' }: z.infer<typeof arrivalSchema>) => ({ r: sanitizeRoute(r), u: sanitizeRoute(u) })

/** Before the library stores it by itself, which it does with the first event. */
export function storeFirstArrival(client: PostHog) {
  const { data: known } = arrivalSchema.safeParse(client.get_property('$initial_person_info'))
  const arrival = known ?? { r: document.referrer || '$direct', u: window.location.href }
  client.register({ $initial_person_info: clean(arrival) })
}

export function cleanSessionArrivals(client: PostHog) {
  client.onSessionId(() => {
    const { data: session } = sessionSchema.safeParse(client.get_property('$client_session_props'))
    if (session) client.register({ $client_session_props: { ...session, props: clean(session.props) } })
  })
}
