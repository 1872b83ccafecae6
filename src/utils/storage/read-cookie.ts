/** Undefined for one that is not there or cannot be read. */
export function readCookie(name: string): string | undefined {
  const cookie = globalThis.document?.cookie.split('; ').find((part) => part.startsWith(`${name}=`))
  try {
    return cookie && decodeURIComponent(cookie.slice(name.length + 1))
  } catch {
    return undefined
  }
}
