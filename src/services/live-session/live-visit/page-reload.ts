const page = typeof window === 'undefined' ? undefined : window

const startAddress = page?.location.href

/** The page was loaded anew by its own address and has not moved on since. */
export const isReloadOfSamePage = () =>
  page?.performance
    .getEntriesByType('navigation')
    .some((entry) => 'type' in entry && entry.type === 'reload') === true &&
  page.location.href === startAddress
