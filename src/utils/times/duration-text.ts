export const twoDigits = (value: number) => String(value).padStart(2, '0')

/** `01:02:03`; hours go on past 99. */
export const formatDurationHms = (seconds: number) =>
  [seconds / 3600, (seconds % 3600) / 60, seconds % 60].map((part) => twoDigits(Math.floor(part))).join(':')

/** A length in its largest whole unit: full hours, else minutes. */
export function lengthInWholeUnits(seconds: number) {
  if (seconds >= 3600 && seconds % 3600 === 0) {
    const count = seconds / 3600
    return { count, unit: count === 1 ? 'hour' : 'hours' } as const
  }
  const count = Math.round(seconds / 60)
  return { count, unit: count === 1 ? 'minute' : 'minutes' } as const
}
