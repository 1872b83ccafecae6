/** The first letters of a name's first two words; an e-mail address is read as a name. */
export function getInitials(nameOrAddress: string) {
  const [name = '', host] = nameOrAddress.split('@')
  const words = host === undefined ? name.split(/\s+/) : name.split(/[._-]+/)
  return words
    .filter(Boolean)
    .slice(0, 2)
    .map((word) => (Array.from(word)[0] ?? '').toUpperCase())
    .join('')
}
