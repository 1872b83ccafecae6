import { z } from 'zod'
import { isUserGone } from '@/services/auth'
import { tabStorage } from '@/utils/storage/local-storage'
import { heldTextSchema, type HeldText } from './records'

/** What a page had not surely saved when it was left. The next one in its tab goes on with it. */
const MEMORY_KEY = 'halvend:drafts'

const readTab = () => tabStorage.readJson(MEMORY_KEY, z.record(z.string(), heldTextSchema)) ?? {}

export const keptDraft = (name: string): HeldText | undefined => readTab()[name]

export function keepDraft(name: string, draft: HeldText | undefined) {
  if (isUserGone()) return
  tabStorage.write(MEMORY_KEY, JSON.stringify({ ...readTab(), [name]: draft }))
}
