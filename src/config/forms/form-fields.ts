import { z } from 'zod'

export const NAME_MAX_LENGTH = 255

/** For what the assistant remembers of a patient, a project or a clinician. */
export const MEMORY_MAX_LENGTH = 4_000

export const requiredTextSchema = z.string().trim().min(1).max(NAME_MAX_LENGTH)
