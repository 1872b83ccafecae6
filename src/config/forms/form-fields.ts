import { z } from 'zod'

// Forms and answers share these rules, so a value that a form refuses never comes back from the backend.

export const NAME_MAX_LENGTH = 255

export const requiredTextSchema = z.string().trim().min(1).max(NAME_MAX_LENGTH)
