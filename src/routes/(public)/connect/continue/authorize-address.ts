const AUTHORIZE_PATH = '/oauth/authorize'

/** The backend's own authorization address, written out in full; nothing for any other. */
export function resolveAuthorizeUrl(returnTo: string | undefined, apiOrigin: string): string | undefined {
  if (!returnTo || !URL.canParse(returnTo)) return undefined
  const address = new URL(returnTo)
  if (address.username || address.password) return undefined
  return address.origin === apiOrigin && address.pathname === AUTHORIZE_PATH ? address.href : undefined
}

/** Back to the continue page after a sign-in, which no longer has to be asked for. */
export const buildConnectContinuePath = (authorizeUrl: string) =>
  `/connect/continue?return_to=${encodeURIComponent(authorizeUrl)}`
