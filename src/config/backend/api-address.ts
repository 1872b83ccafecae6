import { env } from '../environment/env'

/** The backend's base address in full: a web build may name only its path on the page's own host. */
export const getApiAddress = () => new URL(env.API_URL, globalThis.location?.href)
