import type { Edit } from '@/config/forms/edits'
import type { TemplateInput } from './api'

/** Texts that were changed both here and elsewhere now hold both: the person decides. */
export class TemplateChangedMeanwhile extends Error {
  constructor(
    readonly stored: TemplateInput,
    readonly both: TemplateInput,
  ) {
    super('Changed meanwhile')
  }
}

type Text = string | null
type Sections = TemplateInput['sections']

const hasSameTexts = (one: Sections[number], other: Sections[number]) =>
  one.name === other.name && (one.instructions ?? '') === (other.instructions ?? '')

const findSection = (sections: Sections, id: number | undefined) =>
  sections.find((section) => section.id === id)

/** Several people may edit a template: whatever one of them changed in it, or added to it, stays. */
export function layTemplate(stored: TemplateInput, { shown, edited }: Edit<TemplateInput>): TemplateInput {
  let isForThePerson = false
  function lay(theirs: Text, before: Text, mine: Text, separator = '\n') {
    if (mine === before) return theirs ?? ''
    if (theirs === before || theirs === mine) return mine ?? ''
    isForThePerson = true
    return [mine, theirs].filter(Boolean).join(separator)
  }

  const added = stored.sections.filter(({ id }) => !findSection(shown.sections, id))
  /** The answer to an earlier save may have been lost. */
  function takeSaved(mine: Sections[number]) {
    const place = added.findIndex((theirs) => hasSameTexts(theirs, mine))
    return place < 0 ? undefined : added.splice(place, 1)[0]
  }
  const kept = edited.sections.flatMap((mine) => {
    if (mine.id === undefined) return [takeSaved(mine) ?? mine]
    const before = findSection(shown.sections, mine.id)
    const theirs = findSection(stored.sections, mine.id)
    if (!before) return [mine]
    if (!theirs) {
      return hasSameTexts(mine, before) ? [] : [takeSaved(mine) ?? { ...mine, id: undefined }]
    }
    const name = lay(theirs.name, before.name, mine.name, ' / ')
    const instructions = lay(theirs.instructions, before.instructions, mine.instructions) || null
    return [{ ...mine, name, instructions }]
  })
  /** Deleted here by somebody who has not seen their new words. */
  const rewritten = stored.sections.filter((theirs) => {
    const before = findSection(shown.sections, theirs.id)
    return before && !findSection(edited.sections, theirs.id) && !hasSameTexts(theirs, before)
  })
  if (rewritten.length > 0) isForThePerson = true
  const laid = {
    name: lay(stored.name, shown.name, edited.name, ' / '),
    description: lay(stored.description, shown.description, edited.description) || null,
    sections: [...kept, ...rewritten, ...added].map((section, index) => ({
      ...section,
      sortOrder: index + 1,
    })),
  }
  if (isForThePerson) throw new TemplateChangedMeanwhile(stored, laid)
  return laid
}
