/** The time as the computer itself shows it. */
export const formatClockTime = (date: Date) =>
  date.toLocaleTimeString(undefined, { hour: 'numeric', minute: '2-digit' })
