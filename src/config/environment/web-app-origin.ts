import { env } from './env'

/** The public origin of the web application, also when the page runs in the desktop application. */
export const getWebAppOrigin = () => new URL(env.OIDC_REDIRECT_URI).origin
