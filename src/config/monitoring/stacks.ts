import { patternOf } from './addresses'
import { code, fact, only, type Kind } from './allowed'

// Browsers write the message in front of the stack, so a line of a note that begins with "at" passes for a step of it.

/** A file of the application or an extension; what runs in the page itself has the page's address. */
export const codeFile: Kind = (value) =>
  typeof value === 'string' && /^(?:[\w-]+:\/)?\/\S*$/.test(value) ? patternOf(value) : undefined

const FUNCTION = /^(?:async |new )?[\w$.#<>]+(?: \[as [\w$]+\])?$/

const frameFields = only({
  filename: codeFile,
  function: (value) => (typeof value === 'string' ? FUNCTION.exec(value)?.[0] : undefined),
  lineno: fact,
  colno: fact,
  in_app: fact,
  platform: code,
})

export const frame: Kind = (value) => {
  const kept = frameFields(value)
  return typeof kept === 'object' && kept && 'filename' in kept ? kept : undefined
}

const COMPONENT = /^\s*(?:at )?([\w$.]+)(?:(?: \(|@)(\S+?)((?::\d+){0,2})\)?)?$/

/** The components around an error, from the inside out. */
export const componentStack: Kind = (value) =>
  typeof value === 'string' ? value.split('\n').flatMap(componentIn).join('\n') : undefined

function componentIn(line: string) {
  const [, name, file, position = ''] = COMPONENT.exec(line) ?? []
  if (!name) return []
  const kept = codeFile(file)
  return typeof kept === 'string' ? `    at ${name} (${kept}${position})` : `    at ${name}`
}
