/** The size names that components of the full range share. */
export const SIZE = {
  X_SMALL: 'xs',
  SMALL: 'sm',
  MEDIUM: 'md',
  LARGE: 'lg',
  X_LARGE: 'xl',
} as const
