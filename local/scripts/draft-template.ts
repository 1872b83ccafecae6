export type TemplateDraft = {
  name: string
  description: string | null
  sections: { name: string; instructions: string | null; sort_order: number }[]
}

const MARKED_HEADING = /^\s*#{1,6}\s+(.+?)\s*#*\s*$/
// In a text without marks: `**Plan**`, `PLAN` or `Plan:` alone on a line, or `Plan:` in front of its text.
const HEADING = /^\s*(?:\*\*(.+?):?\*\*:?|(\p{Lu}[\p{Lu}\s/&-]{2,60})|(\p{Lu}[^.:!?]{1,60}):)\s*$/u
const INLINE_HEADING = /^\s*(\p{Lu}[\p{L} /&-]{1,40}):\s+(.+)$/u

const LONGEST_EXAMPLE = 2_000

/** A template that lays notes out like an example; undefined when the example has no headings. */
export function draftTemplate(example: string): TemplateDraft | undefined {
  const sections: { name: string; lines: string[] }[] = []
  const lines = example.split(/\r?\n/)
  const isMarked = lines.filter((line) => MARKED_HEADING.test(line)).length > 1
  for (const line of lines) {
    const inline = isMarked ? null : INLINE_HEADING.exec(line)
    const heading = (isMarked ? MARKED_HEADING : HEADING).exec(line) ?? MARKED_HEADING.exec(line)
    const name = heading?.slice(1).find(Boolean) ?? inline?.[1]
    if (name) sections.push({ name: name.trim(), lines: inline?.[2] ? [inline[2]] : [] })
    else if (line.trim()) sections.at(-1)?.lines.push(line.trim())
  }
  // A first heading without text over others that have some is the title of the example.
  const [first, ...others] = sections
  const hasTitle = first?.lines.length === 0 && others.some(({ lines }) => lines.length > 0)
  const kept = hasTitle ? others : sections
  if (kept.length === 0) return undefined
  return {
    name: hasTitle ? first.name : 'Template from an example',
    description: null,
    sections: kept.slice(0, 50).map(({ name, lines }, index) => ({
      name,
      instructions:
        lines.length > 0 ? `Write it like this: ${lines.join('\n').slice(0, LONGEST_EXAMPLE)}` : null,
      sort_order: index + 1,
    })),
  }
}
