/** Where to click, in a picture of the browser. */
export const HIGHLIGHTED =
  'bg-brand-background-subtle text-brand-foreground-subtle ring-2 ring-brand-background'
