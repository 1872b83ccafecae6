/** For `navigator.locks` in tests without other tabs: every lock is free. */
export const ONLY_TAB = {
  query: () => Promise.resolve({ held: [] }),
  request: (_name: string, act: () => Promise<unknown>) => act(),
}
