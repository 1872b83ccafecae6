import { compareTokens } from './diff-words'
import { isSameList } from '../same-list'

export interface Merged<Text> {
  text: Text
  /** Both changed the same lines. They now stand one below the other, and a person has to decide. */
  isDisputed: boolean
}

/** One line of two that both go on from `before`, or nothing where its parts can't be told apart. */
type MergeWithin = (before: string, mine: string, theirs: string) => Merged<string> | undefined

/** One text of two that both go on from `before`: what only one of them changed is taken over. */
export function mergeLines(
  before: readonly string[],
  mine: readonly string[],
  theirs: readonly string[],
  mergeWithin: MergeWithin = () => undefined,
): Merged<string[]> {
  const [here, there] = [placesOf(before, mine), placesOf(before, theirs)]
  let isDisputed = false
  const places = placesOf(before, before)
  const text = places.flatMap((old, place) => {
    const own = here[place] ?? []
    /** A line that both added may stand beside a deleted one here, and in its place there. */
    const isBeside = (line: string) =>
      [place - 1, place + 1].some((at) => here[at]?.includes(line) && !places[at]?.includes(line))
    const other = (there[place] ?? []).filter((line) => [...old, ...own].includes(line) || !isBeside(line))
    if (isSameList(other, old) || isSameList(own, other)) return own
    if (isSameList(own, old)) return other
    const [line, ownLine, otherLine] = [old, own, other].map(onlyLineOf)
    const within = line && ownLine && otherLine ? mergeWithin(line, ownLine, otherLine) : undefined
    isDisputed ||= within?.isDisputed ?? false
    if (within) return [within.text]
    // What both added at one place contradicts nothing.
    isDisputed ||= old.some((line) => line.trim())
    return joinLines(own, other)
  })
  return { text, isDisputed }
}

const onlyLineOf = (lines: readonly string[]) => (lines.length === 1 ? lines[0] : undefined)

/** What both say stands once, and the rest between: a value belongs to the line above it. */
function joinLines(own: readonly string[], other: readonly string[]): string[] {
  const joined = [...compareTokens(own, other)]
  const isAlike = joined.some(({ type, text }) => type === 'same' && text.trim())
  return isAlike ? joined.map(({ text }) => text) : [...own, ...other]
}

/** What `next` has in place of each old line, and between any two of them. */
function placesOf(before: readonly string[], next: readonly string[]): string[][] {
  const between = before.map((): string[] => []).concat([[]])
  const instead = before.map((): string[] => [])
  /** Old lines that are gone, and have nothing in their place yet. */
  let gone = 0
  let at = 0
  for (const { type, text } of compareTokens(before, next)) {
    if (type === 'inserted') {
      const place = gone > 0 ? instead[at - gone] : between[at]
      place?.push(text)
      if (gone > 1) gone -= 1
      continue
    }
    if (type === 'same') instead[at]?.push(text)
    gone = type === 'same' ? 0 : gone + 1
    at += 1
  }
  return between.flatMap((added, index) => [added, instead[index] ?? []])
}

export function mergeTexts(before: string, mine: string, theirs: string): Merged<string> {
  const { text, isDisputed } = mergeLines(linesOf(before), linesOf(mine), linesOf(theirs))
  return { text: text.join('\n'), isDisputed }
}

/** An empty text has no line that two others could share. */
const linesOf = (text: string) => (text === '' ? [] : text.split('\n'))
