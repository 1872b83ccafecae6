/** What the shell has claimed of the whole computer's keys, each with what it does. */
export const shortcuts = new Map<string, () => void>()
