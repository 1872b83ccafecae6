import { z } from 'zod'
import { isApiClientError, statusOf } from './api'

const codedAnswerSchema = z.object({ error: z.object({ code: z.string() }) })

/** The backend's code for a failed call; null when no answer with a code arrived. */
export function apiErrorCode(error: unknown): string | null {
  if (!isApiClientError(error)) return null
  return codedAnswerSchema.safeParse(error.response?.data).data?.error.code ?? null
}

export const isApiFailure = (error: unknown, status: number, code: string): boolean =>
  statusOf(error) === status && apiErrorCode(error) === code
