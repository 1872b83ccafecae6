import { Fragment, type ReactNode } from 'react'
import type { TextKey } from './text-key'
import { texts, type TextValues } from './translate'

type Props = {
  textKey: TextKey
  values?: TextValues
  /** What a tagged run becomes, by tag name: `{ terms: (run) => <TermsLink>{run}</TermsLink> }`. */
  tags: Record<string, (run: string) => ReactNode>
}

const TAGGED_RUN = /<(\w+)>(.*?)<\/\1>/gs

/**
 * A text with tags, each tagged run shown through the element given for it. The library's own
 * component takes `<link>` for an element without content, and a patient's name for markup.
 */
export function RichText({ textKey, values = {}, tags }: Props) {
  const text = texts.t(textKey, { ...values, skipInterpolation: true })
  const fill = (run: string) => texts.services.interpolator.interpolate(run, values, texts.language, {})
  // Splitting by a pattern with two groups gives: plain run, tag, tagged run, plain run, …
  const parts = text.split(TAGGED_RUN)
  return parts.map((part, index) => {
    if (index % 3 === 1) return null
    const show = index % 3 === 2 ? tags[parts[index - 1] ?? ''] : undefined
    return <Fragment key={index}>{show ? show(fill(part)) : fill(part)}</Fragment>
  })
}
