import { tabStorage } from '@/utils/local-storage'
import type { KeptDraft } from './draft'

/** What a page had not surely saved when it was left. The next one in its tab goes on with it. */
const MEMORY_KEY = 'halvend:drafts'

const readTab = (): Record<string, KeptDraft> => JSON.parse(tabStorage.read(MEMORY_KEY) ?? '{}')

export const keptDraft = (name: string): KeptDraft | undefined => readTab()[name]

export function keepDraft(name: string, draft: KeptDraft | undefined) {
  tabStorage.write(MEMORY_KEY, JSON.stringify({ ...readTab(), [name]: draft }))
}
