/** By hand, because `URL.canParse` is younger than the oldest browser that the extension serves. */
export function parseAddress(text = ''): URL | null {
  try {
    return new URL(text)
  } catch {
    return null
  }
}
