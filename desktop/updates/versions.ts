/** The first x.y.z of a text. */
export const extractVersion = (text: unknown): string | null =>
  typeof text === 'string' ? (/\d+\.\d+\.\d+/.exec(text)?.[0] ?? null) : null

/** Compares part by part as numbers: 2.9.0 is below 2.10.0. */
export const isVersionBelow = (a: string, b: string): boolean =>
  a.localeCompare(b, 'en', { numeric: true }) < 0
