/** Whether two lists hold the very same things, in the same order. */
export const isSameList = (some: readonly unknown[], others: readonly unknown[]) =>
  some.length === others.length && some.every((item, index) => item === others[index])
