/** Versions compare number by number from the left; a part without a number counts as 0. */
export function isExtensionVersionBelow(version: string, minimum: string): boolean {
  const parts = numbersOf(version)
  const minimumParts = numbersOf(minimum)
  for (let place = 0; place < Math.max(parts.length, minimumParts.length); place += 1) {
    const difference = (parts[place] ?? 0) - (minimumParts[place] ?? 0)
    if (difference !== 0) return difference < 0
  }
  return false
}

const numbersOf = (version: string) => version.split('.').map((part) => Number.parseInt(part, 10) || 0)
