/** In lower case and without its full stop; undefined for a name that has none. */
export function fileExtension(name: string): string | undefined {
  const stop = name.lastIndexOf('.')
  return stop < 0 ? undefined : name.slice(stop + 1).toLowerCase()
}
