const twoDigits = (value: number) => String(value).padStart(2, '0')

/** `01:02:03`; hours go on past 99. */
export const formatDurationHms = (seconds: number) =>
  [seconds / 3600, (seconds % 3600) / 60, seconds % 60].map((part) => twoDigits(Math.floor(part))).join(':')
