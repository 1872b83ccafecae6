import type { FieldError } from 'react-hook-form'

/** An error of a value that the form holds and no field on the screen shows. */
export function findErrorWithoutPlace(errors: object): FieldError | undefined {
  const inner: unknown[] = Object.values(errors)
  for (const error of inner) {
    if (typeof error !== 'object' || error === null) continue
    if (!isFieldError(error)) {
      const inside = findErrorWithoutPlace(error)
      if (inside) return inside
    } else if (!hasPlace(error)) return error
  }
  return undefined
}

const isFieldError = (error: object): error is FieldError => 'type' in error && typeof error.type === 'string'

const hasPlace = ({ ref }: FieldError) => (ref instanceof Element ? ref.checkVisibility() : ref !== undefined)
