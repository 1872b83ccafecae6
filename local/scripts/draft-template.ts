export type TemplateDraft = {
  name: string
  description: string | null
  sections: { name: string; instructions: string | null; sort_order: number }[]
}

// `# Plan`, `**Plan**`, `PLAN` or `Plan:` alone on a line, or in front of its text.
const HEADING =
  /^\s*(?:#{1,6}\s+(.+?)\s*#*|\*\*(.+?):?\*\*:?|(\p{Lu}[\p{Lu}\s/&-]{2,60})|(\p{Lu}[^.:!?]{1,60}):)\s*$/u
const INLINE_HEADING = /^\s*(\p{Lu}[\p{L} /&-]{1,40}):\s+(.+)$/u

const LONGEST_EXAMPLE = 2_000

/** A template that lays notes out like an example; undefined when the example has no headings. */
export function draftTemplate(example: string, title?: string): TemplateDraft | undefined {
  const sections: { name: string; lines: string[] }[] = []
  for (const line of example.split(/\r?\n/)) {
    const inline = INLINE_HEADING.exec(line)
    const name = HEADING.exec(line)?.slice(1).find(Boolean) ?? inline?.[1]
    if (name) sections.push({ name: name.trim(), lines: inline?.[2] ? [inline[2]] : [] })
    else if (line.trim()) sections.at(-1)?.lines.push(line.trim())
  }
  // A first heading without text over other headings is the title of the example.
  const [first] = sections
  const hasTitle = first?.lines.length === 0 && sections.length > 1
  const kept = hasTitle ? sections.slice(1) : sections
  if (kept.length === 0) return undefined
  return {
    name: title ?? (hasTitle ? first.name : 'Template from an example'),
    description: null,
    sections: kept.slice(0, 50).map(({ name, lines }, index) => ({
      name,
      instructions:
        lines.length > 0 ? `Write it like this: ${lines.join('\n').slice(0, LONGEST_EXAMPLE)}` : null,
      sort_order: index + 1,
    })),
  }
}
