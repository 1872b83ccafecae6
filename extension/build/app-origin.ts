/** Where `npm start` serves the pages. */
const DEVELOPMENT_URL = 'http://localhost:5173'

/** Scheme, host and port of the one web application that the extension will talk with. */
export function readAppOrigin(address: string | undefined, isForDevelopment: boolean): string {
  const value = address || (isForDevelopment ? DEVELOPMENT_URL : '')
  if (!value) {
    throw new Error(
      `HALVEND_APP_URL is required. Set it to the web app URL, or pass --dev to build for ${DEVELOPMENT_URL}`,
    )
  }
  if (!URL.canParse(value)) throw new Error(`HALVEND_APP_URL is not a URL: ${value}`)
  const { protocol, hostname, origin } = new URL(value)
  if (protocol !== 'https:' && !(protocol === 'http:' && hostname === 'localhost')) {
    throw new Error(`HALVEND_APP_URL must use https outside localhost: ${value}`)
  }
  return origin
}
