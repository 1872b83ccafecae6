import { z } from 'zod'
import { compareTokens } from '@/utils/diff-words'
import { mergeTexts, type Merged } from '@/utils/merge-lines'

/**
 * A text that saves itself may stand open on several devices, and each save takes the place of all that is stored. So
 * that none takes lines from another:
 * 1. A device knows what its text goes on from: what it has read or saved last.
 * 2. Before each save it reads what is stored, and takes over the lines that others have changed. Where both have
 *    changed one, both stand, and the person is told.
 * 3. Two saves may cross, and one without an answer may arrive late. So a while after a save the device looks once more.
 *    What it reads then goes on from the version that it resembles most.
 */

/**
 * So long after a save from here, another device may still store what goes on from the text before it. Only a look that
 * comes later tells that none did: this device may be out of reach meanwhile.
 */
const CROSSES_FOR_MS = 15_000
/** So long may a gateway hold back a save whose answer was given up. */
const COMES_LATE_FOR_MS = 120_000

/** What a device knows of a text that others may be changing, too. */
export interface KnownText<Text = string> {
  /** As far as this device has heard. The text here goes on from it. */
  stored: Text
  /** Sent from here without an answer: any of them may be stored by now, or may still come. */
  unanswered: readonly Dated<Text>[]
  /** What saves from here have taken the place of. */
  replaced: readonly Dated<Text>[]
}

/** A text as a device has it, with what it goes on from. */
export interface HeldText {
  text: string
  known: KnownText
}

interface Dated<Text> {
  text: Text
  /** In milliseconds since the epoch. */
  at: number
}

/** For what is kept over a reload. */
export function knownTextOf<Text>(text: z.ZodType<Text>) {
  const dated = z.array(z.object({ text, at: z.number() }))
  return z.object({ stored: text, unanswered: dated, replaced: dated })
}
export const heldTextSchema = z.object({ text: z.string(), known: knownTextOf(z.string()) })

export const knownText = <Text>(stored: Text): KnownText<Text> => ({ stored, unanswered: [], replaced: [] })

const without = <Text>(dated: readonly Dated<Text>[], text: Text) =>
  dated.filter((each) => each.text !== text)

const since = <Text>(dated: readonly Dated<Text>[], at: number) => dated.filter((each) => each.at > at)

export const withSent = <Text>(known: KnownText<Text>, text: Text, now: number): KnownText<Text> => ({
  ...known,
  unanswered: [{ text, at: now }, ...without(known.unanswered, text)],
})

export const withRefused = <Text>(known: KnownText<Text>, text: Text): KnownText<Text> => ({
  ...known,
  unanswered: without(known.unanswered, text),
})

export const withSaved = <Text>(known: KnownText<Text>, text: Text, now: number): KnownText<Text> => ({
  stored: text,
  unanswered: without(known.unanswered, text),
  replaced: [{ text: known.stored, at: now }, ...known.replaced],
})

/** What is stored may turn out to be a save from here. */
export const withRead = <Text>(known: KnownText<Text>, stored: Text, now: number): KnownText<Text> =>
  known.stored !== stored && known.unanswered.some(({ text }) => text === stored)
    ? withSaved(known, stored, now)
    : {
        stored,
        unanswered: since(known.unanswered, now - COMES_LATE_FOR_MS),
        replaced: since(known.replaced, now - CROSSES_FOR_MS),
      }

/** The same of a part of the text. */
export function partOf<Text>(known: KnownText<Text>, part: (text: Text) => string): KnownText {
  const partsOf = (dated: readonly Dated<Text>[]) => dated.map(({ text, at }) => ({ text: part(text), at }))
  return {
    stored: part(known.stored),
    unanswered: partsOf(known.unanswered),
    replaced: partsOf(known.replaced),
  }
}

/** How long a device waits before it looks what became of its save. Null when nothing can take its place any more. */
export function looksAgainAfterMs({ unanswered, replaced }: KnownText<unknown>): number | null {
  if (replaced.length > 0) return CROSSES_FOR_MS * 0.6
  return unanswered.length > 0 ? COMES_LATE_FOR_MS / 4 : null
}

/** How a text is told apart into lines, and joined of them. */
export interface LineRules {
  linesOf: (text: string) => readonly string[]
  merge: (before: string, mine: string, theirs: string) => Merged<string>
}

const PLAIN_LINES: LineRules = { linesOf: (text) => text.split('\n'), merge: mergeTexts }

export const addedLines = (before: string, text: string) =>
  [...compareTokens(before.split('\n'), text.split('\n'))]
    .filter(({ type }) => type === 'inserted')
    .map((line) => line.text)
    .join('\n')

/** The text here, with what others have changed in the stored one. */
export function joinStored(
  mine: string,
  stored: string,
  known: KnownText,
  { linesOf, merge }: LineRules = PLAIN_LINES,
): Merged<string> {
  const own = [...known.unanswered.map(({ text }) => text), known.stored]
  if (own.includes(stored)) return { text: mine, isDisputed: false }
  const crossed = known.replaced.map(({ text }) => text)
  const before = originOf([...own, ...crossed], linesOf(stored), linesOf)
  return mine === before ? { text: stored, isDisputed: false } : merge(before, mine, stored)
}

/**
 * Which of the versions, the newest first, another device went on from: the one with the fewest changed lines. Of several
 * it is the newest that was only added to, or only shortened. Otherwise it is the oldest: both devices may have changed
 * the same line at once, and what was changed here stays.
 */
function originOf(versions: readonly string[], lines: readonly string[], linesOf: LineRules['linesOf']) {
  const texts = versions.map((version) => {
    const own = linesOf(version)
    return { version, lines: own, changes: countChanges(own, lines) }
  })
  const fewest = Math.min(...texts.map(({ changes }) => changes))
  const alike = texts.filter(({ changes }) => changes === fewest)
  const read = alike.find((text) => saysAll(lines, text.lines) || saysAll(text.lines, lines))
  return (read ?? alike.at(-1))?.version ?? ''
}

/** A line in the place of another is one change. */
function countChanges(before: readonly string[], after: readonly string[]) {
  let changes = 0
  let [deleted, inserted] = [0, 0]
  for (const { type } of compareTokens(before, after)) {
    if (type === 'deleted') deleted += 1
    else if (type === 'inserted') inserted += 1
    else {
      changes += Math.max(deleted, inserted)
      deleted = inserted = 0
    }
  }
  return changes + Math.max(deleted, inserted)
}

/** Whether each word stands there in the same order, perhaps typed to its end. */
function saysAll(lines: readonly string[], others: readonly string[]) {
  const words = wordsOf(others)
  let found = 0
  for (const word of wordsOf(lines)) if (word.startsWith(words[found] ?? ' ')) found += 1
  return found === words.length
}

const wordsOf = (lines: readonly string[]) => lines.join('\n').match(/\S+/g) ?? []
