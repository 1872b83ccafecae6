/** The main action, whether the button holds a text, an icon or both. */
export const filledBrandLook = [
  'bg-brand-background text-brand-foreground',
  'hover:bg-brand-background-hover focus-visible:bg-brand-background-hover',
  'disabled:bg-disable-background disabled:text-disable-foreground',
]

/** A filled button that is locked: it can be pointed at and focused, and looks the same all the while. */
export const lockedFilledLook = [
  'bg-disable-background text-disable-foreground hover:bg-disable-background',
  'focus-visible:bg-disable-background active:bg-disable-background',
]
