import { onSignInCleared } from '@/services/auth'
import type { MarkdownNode, ParseMarkdown } from './clinical-signs'

/** Several long notes, section by section. */
const MOST_TEXTS = 100

const readTexts = new Map<string, MarkdownNode>()
onSignInCleared(() => readTexts.clear())

/**
 * To read a text takes longer than to draw it. A note is drawn again when its edit ends and when its tab is opened, and
 * read by whoever copies it: most texts have been read before.
 */
export const readOnce =
  (parse: ParseMarkdown): ParseMarkdown =>
  (text, file) => {
    const read = readTexts.get(text) ?? parse(text, file)
    // The one that was needed last stays longest.
    readTexts.delete(text)
    readTexts.set(text, read)
    for (const oldest of readTexts.keys()) {
      if (readTexts.size <= MOST_TEXTS) break
      readTexts.delete(oldest)
    }
    // What follows changes the tree.
    return structuredClone(read)
  }
