import { z } from 'zod'

// Forms and answers share these rules, so a value that a form refuses never comes back from the backend.

export const NAME_MAX_LENGTH = 255

/** Of a patient, a project or a clinician. */
export const MEMORY_MAX_LENGTH = 4_000

export const requiredTextSchema = z.string().trim().min(1).max(NAME_MAX_LENGTH)
