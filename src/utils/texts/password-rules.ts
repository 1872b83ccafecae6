/** What a new password needs: forms validate by it, and the checklist under the field shows it. */
export const PASSWORD_MIN_LENGTH = 8

export const PASSWORD_PATTERN = {
  uppercase: /[A-Z]/,
  lowercase: /[a-z]/,
  special: /[!@#$%^&*()_+\-=[\]{}|;:'",.<>?/\\]/,
  digit: /\d/,
}
