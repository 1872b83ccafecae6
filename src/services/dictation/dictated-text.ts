import { z } from 'zod'
import { readRecord } from '@/config/backend/answers'
import { apiClient } from '@/config/backend/api'
import { reportDictateCleanupFailure } from '@/config/monitoring/error-reports'
import type { DictateLanguage } from '@desktop/bridge-records'

const DICTATE_CLEANUP_TIMEOUT_MS = 4_000

const tokenSchema = z.object({ token: z.string() })
const cleanupSchema = z.object({ text: z.string() })

/** A temporary token of the speech service, good for one connection. */
export const fetchDictateToken = async () =>
  (await readRecord(tokenSchema, apiClient.post('me/dictate/transcript-token'))).token

const requestDictateCleanup = async (body: { text: string; language?: DictateLanguage }, timeout: number) =>
  (await readRecord(cleanupSchema, apiClient.post('me/dictate/cleanup', body, { timeout }))).text

/** Has the backend tidy a dictation up. The words as they were heard are good enough when it can't. */
export async function applyDictateCleanup(text: string, language: DictateLanguage | null) {
  try {
    const body = { text, ...(language && { language }) }
    const cleaned = (await requestDictateCleanup(body, DICTATE_CLEANUP_TIMEOUT_MS)).trim()
    if (cleaned !== '') return { cleanupApplied: true, text: cleaned }
  } catch (failure) {
    reportDictateCleanupFailure(failure)
  }
  return { cleanupApplied: false, text }
}
